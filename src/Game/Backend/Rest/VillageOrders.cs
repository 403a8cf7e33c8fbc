using RestAPI.Client;
using RestAPI.Model;

namespace Velmora.Game.Backend.Rest;

/// <summary>
/// Most orders name no village: the server carries them out in the one that it calls current. So none is under way while that may change,
/// and where it isn't sure that this is the village on the screen, they wait until it is.
/// </summary>
public sealed class VillageOrders
{
    /// <summary>
    /// The village on the screen. A server that knows the header carries the order out there, wherever somebody else has led it meanwhile,
    /// and says so by the same header.
    /// </summary>
    public const string VillageHeader = "X-village";

    private const int Conflict = 409;

    /// <summary>What is the same in every village, or names its own.</summary>
    private static readonly string[] elsewhere =
        ["/village", "/message", "/report", "/player", "/profile", "/sittings", "/coinvault", "/favourite-tab", "/freshdesk", "/combatSimulator"];

    private int underWay;
    private bool isSecondStep;
    private Promise? allAnswered;

    /// <summary>Orders are refused, and not even sent.</summary>
    public bool AreHeld { get; private set; }

    /// <summary>The server has shown that it knows the header, so nobody has to ask where it is.</summary>
    public bool ReachTheirVillage { get; private set; }

    /// <summary>Asked before each order. Null, as nearly always, when the server is in the village on the screen; else the order waits, and fails with it.</summary>
    public Func<Promise?>? BringServerBack { get; set; }

    private static ApiException Refusal => new(Conflict, new StandardError(nameof(VillageOrders), message: Translate.DoTranslate("villageStillChanges")));

    /// <summary>No more orders, until they are let go. Those that were given before come to their end first.</summary>
    public async Promise Hold()
    {
        if (AreHeld)
            throw Refusal;
        AreHeld = true;
        if (underWay > 0)
            await (allAnswered = new());
    }

    public void LetGo() => AreHeld = false;

    internal static bool Include(string method, string path) =>
        method != "GET" && !Array.Exists(elsewhere, root => path.StartsWith(root, StringComparison.Ordinal));

    internal async Promise<ApiResponse<T>> Send<T>(Func<Promise<ApiResponse<T>>> order)
    {
        if (AreHeld && !isSecondStep)
            throw Refusal;
        underWay++;
        try
        {
            if (!ReachTheirVillage && BringServerBack?.Invoke() is { } back)
                await back;
            var answer = await order();
            ReachTheirVillage |= answer.Headers.ContainsKey(VillageHeader);
            return answer;
        }
        finally
        {
            End();
        }
    }

    /// <summary>An order in two steps is one: what was begun in time is finished.</summary>
    internal async Promise<TAnswer> Finish<TToken, TAnswer>(Promise<TToken> first, Func<TToken, Promise<TAnswer>> second)
    {
        underWay++;
        try
        {
            return await Continue(await first, second);
        }
        finally
        {
            End();
        }
    }

    private Promise<TAnswer> Continue<TToken, TAnswer>(TToken token, Func<TToken, Promise<TAnswer>> second)
    {
        isSecondStep = true;
        try
        {
            return second(token);
        }
        finally
        {
            isSecondStep = false;
        }
    }

    private void End()
    {
        if (--underWay == 0)
            allAnswered?.Resolve();
    }
}
