using DODezade.Interfaces;
using Velmora.Rules;

namespace DODezade.Generated.GraphQL;

public partial class MovingTroop : ITimedUpdater
{
    [ObservableValue] public OwnPlayer.TribeId tribeIdEnum { get; private set => Set(ref field, value); }

    /// <summary>All that they carry.</summary>
    [ObservableValue] public int totalResources { get; private set => Set(ref field, value); }

    /// <summary>Server time until which they can be called back.</summary>
    [ObservableValue] public int cancelUntil { get; private set => Set(ref field, value); }

    /// <summary>The arrival; the largest number there is when nobody knows it.</summary>
    public int GetRequiredUpdateTime() => troopEvent?.arrivalTime is > 0 and var arrival ? arrival : int.MaxValue;

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        totalResources = lumber + clay + iron + crop;
        cancelUntil = (time ?? 0) + Travel.CallWithin;
        if (tribeId is { } tribe)
            tribeIdEnum = (OwnPlayer.TribeId)tribe;
    }
}
