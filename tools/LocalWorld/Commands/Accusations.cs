using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Commands;

/// <summary>Complaints about others. Nobody reads them here, but only so many are accepted.</summary>
internal static class Accusations
{
    public const int Most = 10;

    public static void File(Call call, bool isKnown)
    {
        if (!isKnown)
            throw new RefusedException("Nobody here has this number.");
        if (call.Player.Accusations >= Most)
            throw new RefusedException("You have complained about enough people.");
        call.Player.Accusations++;
    }
}
