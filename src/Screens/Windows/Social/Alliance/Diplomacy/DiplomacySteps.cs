using RestAPI.Api;

namespace Velmora.Screens.Social.Alliances;

/// <summary>Every step between alliances ends alike: the player hears of it, and his alliance is asked for again.</summary>
internal static class DiplomacySteps
{
    public static IDiplomacyApi Api => StageServiceProvider.Get<IRestApiService>().DiplomacyApi;

    public static OwnAlliance FreshAlliance => OwnAlliance.Get(forceRefresh: true, OwnPlayer.Get().alliance!.id);

    public static async Promise Take<T>(Promise<T> command, string success)
    {
        await command;
        Toasts.Success(success);
        _ = FreshAlliance;
    }
}
