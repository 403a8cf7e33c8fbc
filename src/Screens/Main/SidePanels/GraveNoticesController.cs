using DODezade.MainUI.SwipeableMenus;
using DODezade.UIComponents.Windows;
using RADadedudev.GraphQL;
using Velmora.Game.Session;

namespace Velmora.Screens.Main;

/// <summary>Looks out for notices that nobody may miss, also while the panel that tells them is closed.</summary>
public sealed class GraveNoticesController : ViewModelWithPolling
{
    private int followed;

    /// <summary>Until when the player knows all that is new in this world.</summary>
    private static int KnownUntil
    {
        get => Preferences.Plain.GetInt("NoticesReadAt" + StoredSession.WorldId);
        set => Preferences.Plain.SetInt("NoticesReadAt" + StoredSession.WorldId, value);
    }

    [ObservableValue, PollForUpdates(60, (int)InfoboxMessageInterface.Query.All)]
    public GraphQLFetchableList<InfoboxMessageInterface>? notices { get; private set => Set(ref field, value); }

    [ObservableValue] public bool isGrave { get; private set => Set(ref field, value); }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        notices = InfoboxMessageInterface.CollectionGetByInfoboxMessages();
        ObserveWhole(notices, Look, deepObserve: false, instantlyCallWhenFilled: true);
        followed = GameHelper.GetTimestamp();
        RepeatedCallHelper.RepeatedCallingUnique(Follow, 1.0, Node);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        RepeatedCallHelper.StopRepeatedCalling(Follow);
    }

    private void Look()
    {
        var wasGrave = isGrave;
        isGrave = notices!.Any(static notice => GameNoticeController.IsGrave(notice) || IsNew(notice));
        // The player finds it open when he follows the sign.
        if (isGrave && !wasGrave)
            GetInstanceOf<LeftMenuController>()?.messagesExpanded = true;
    }

    /// <summary>What has just come to its end is asked for at once, and so it is when a wonder has grown: its last level ends the world.</summary>
    private void Follow()
    {
        var now = GameHelper.GetTimestamp();
        var wonders = OwnVillage.CollectionGetNoFetchFromOwnPlayerVillages().SelectMany(static village => village?.buildEvents ?? [])
            .Where(static order => order.buildingTypeIdEnum == Building.TypeId.WonderOfTheWorld);
        if (notices!.Any(notice => HasJustCome(GameNoticeController.EndOf(notice))) || wonders.Any(order => HasJustCome(order.timestamp)))
            notices!.Update((int)InfoboxMessageInterface.Query.All);
        followed = now;
        // The panel may be open for hours, and each new moment is written into a file.
        if (GetInstanceOf<LeftMenuController>()?.swipeablePanel is { isExpanded: true } && notices!.Any(IsNew))
            KnownUntil = now;
        Look();

        bool HasJustCome(int moment) => moment >= followed && moment < now;
    }

    private static bool IsNew(InfoboxMessageInterface? notice) =>
        GameNoticeController.NewsSince(notice) is var since && since > KnownUntil && since <= GameHelper.GetTimestamp();
}
