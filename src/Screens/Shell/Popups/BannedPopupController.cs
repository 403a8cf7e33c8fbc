/*
 * Fills a popup with the reason for a ban and the lines of an offered punishment. OnEnabled clears
 * what the last showing left, then asks for the ban and observes it, so that UpdateBanMessages
 * builds the texts anew when it changes. While nobody is logged in it asks for nothing, and the
 * texts come from Setup instead. Setup has to follow OnEnabled, which would otherwise wipe the
 * name again.
 */
using System.Globalization;
using DODezade.UIComponents.Windows;

namespace DODezade;

/// <summary>Why the account is banned, and the punishment with which the player could go on.</summary>
public sealed class BannedPopupController : DetailWindowController
{
    private const string Key = "error.punishmentDetail_";

    /// <summary>
    /// Null means that the ban is the own player's, whose name is then used.
    /// </summary>
    private string? nameOfStranger;

    [ObservableValue] public string banDescription { get; private set => Set(ref field, value); } = "";

    /// <summary>One line for each part of it, each with its end.</summary>
    [ObservableValue] public string punishmentList { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public int autoAcceptTime { get; set => Set(ref field, value); }

    [ObservableValue] public BanInfo? banInfo { get; private set => Set(ref field, value); }

    [ObservableValue] public bool hasData { get; private set => Set(ref field, value); }

    /// <summary>For somebody who was not let in: nothing more can be asked for.</summary>
    public void Setup(string name)
    {
        nameOfStranger = name;
        UpdateBanMessages();
    }

    public void UpdateBanMessages()
    {
        hasData = true;
        // Without ban info the type counts as 0. A type that has no text of its own falls back to
        // banType0 too, so the player never reads a bare key.
        var reason = $"{Key}banType{banInfo?.type ?? 0}";
        banDescription = Translate.DoTranslate(Translate.Has(reason) ? reason : Key + "banType0", new Dictionary<string, string?>
        {
            ["SEE_GAME_RULES"] = Environment.NewLine + Environment.NewLine,
            ["PLAYER"] = nameOfStranger ?? OwnPlayer.Get().nameDecoded,
        });
        punishmentList = banInfo?.offeredPunishment is { } offered ? string.Concat(Lines(offered).Select(static line => line + Environment.NewLine)) : "";
    }

    [UICallable]
    public void ContactSupport() => Opener.ShowWebViewPage(banInfo?.freshdeskLink ?? "");

    [UICallable]
    public void OpenGameRules() => Opener.ShowWebViewPage(WebPages.GameRules);

    [UICallable]
    public async Promise AcceptPunishment()
    {
        // If the server refuses, the exception skips the next two steps: the popup stays open and
        // the player is not fetched anew.
        await StageServiceProvider.Get<IRestApiService>().PlayerApi.PlayerAcceptPunishment();
        OwnPlayer.Get(forceRefresh: true);
        Hide();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // Has to come before banInfo is cleared, while the old object can still be named;
        // otherwise its changes would go on rewriting the texts.
        StopObserving(banInfo);
        (hasData, banInfo, nameOfStranger) = (false, null, null);
        if (StageServiceProvider.Get<ISceneService>().CurrentSceneStatus == SceneStatus.NotLogged)
            return;
        // Without an answer the player reads at least that the account is banned.
        BanInfo.PromiseGetFromOwnPlayerBanInfo(out var ban).Then(static _ => { }).Catch(_ => UpdateBanMessages());
        // banInfo is assigned before observing starts, because UpdateBanMessages reads the
        // property and may be called at once.
        ObserveWhole(banInfo = ban, UpdateBanMessages, deepObserve: true, instantlyCallWhenFilled: true);
    }

    private static IEnumerable<string> Lines(Punishment offered)
    {
        // Null and anything below 1 give no line.
        if (offered.removeBuildingLevelsPercents is >= 1 and var percent)
            yield return Translate.DoTranslate(Key + "deletionOfBuildingLevels", "PERCENT", percent.ToString(CultureInfo.InvariantCulture));
        if (offered.removeTroops)
            yield return Translate.DoTranslate(Key + "deletionOfTroops");
        if (offered.removeResources)
            yield return Translate.DoTranslate(Key + "deletionOfResources");
        // Each ban is a number of seconds: below 0 it has no end, above 0 it ends at a date, and
        // null or 0 gives no line.
        foreach (var (ban, name) in new[] { (offered.messagesBan, "messagesBan"), (offered.profileBan, "profileBan") })
        {
            if (ban < 0)
                yield return Translate.DoTranslate($"{Key}{name}Indefinitely");
            else if (ban > 0)
                yield return Translate.DoTranslate($"{Key}{name}Temporary", "DATE", DateIn(ban.Value));
        }

        if (offered.warning)
            yield return Translate.DoTranslate(Key + "warning");
        if (offered.excludeWWVillages)
            yield return Environment.NewLine + Translate.DoTranslate("error.exclude_ww_villages_popup_text");
    }

    /// <summary>
    /// Turns a remaining time into a point in time: 3600 at timestamp 1000000 gives 1003600, which
    /// the text filter formats.
    /// </summary>
    private static string DateIn(int seconds) =>
        Translate.DoTranslate("temporaryDateFilter", "date", (GameHelper.GetTimestamp() + seconds).ToString(CultureInfo.InvariantCulture));
}
