/*
 * Supplies the searches for players, alliances and villages that a shared generic base popup runs.
 * Each subclass turns the typed text into a backend query, and gives the base the id of a found
 * object and a way to get the object back from that id. The alliance popup can also be set up with
 * the player's own alliance disabled, and the village popup asks for the player's own villages
 * whenever it is enabled.
 */
namespace DODezade.UIComponents.Popups.Search;

public sealed class PlayerSearchPopupController : GenericSearchPopupControllerWithRecentlySelectedObjects<Player>
{
    protected override string searchType => "player";

    protected override async Promise<List<Player>> DoBackendSearch(string text) =>
        [.. await Player.PromiseCollectionGetByFindPlayers(text, Player.Query.WithProfileStub)];

    protected override Promise<Player> GetPromise(int id) => Player.PromiseGet(id, forceFetch: false);

    protected override int Id(Player thing) => thing.id;
}

public sealed class AllianceSearchPopupController : GenericSearchPopupControllerWithRecentlySelectedObjects<Alliance>
{
    protected override string searchType => "alliance";

    protected override int requiredCharsForSearch => 2;

    /// <summary>For those that the player's own one can deal with.</summary>
    public void SetupForOthers(Action<Alliance> whenChosen)
    {
        Setup(whenChosen);
        var own = OwnPlayer.Get().alliance?.id ?? 0;
        // Without an alliance own is 0, and the condition then holds for any alliance with another
        // id.
        SetupDisabledObjects(alliance => alliance.id != own, own, "alliance_diplomacy_own");
    }

    protected override async Promise<List<Alliance>> DoBackendSearch(string text) =>
        [.. await Alliance.PromiseCollectionGetByFindAlliances(text, Alliance.Query.StubWithBanner)];

    protected override Promise<Alliance> GetPromise(int id) => Alliance.PromiseGet(id, forceFetch: false);

    protected override int Id(Alliance thing) => thing.id;
}

public sealed class VillageSearchPopupController : GenericSearchPopupControllerWithRecentlySelectedObjects<Village>
{
    [ObservableValue] public ObservableList<Village> ownVillages { get; private set => Set(ref field, value); } = [];

    protected override string searchType => "village";

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // Until the answer comes ownVillages keeps what it had, at first an empty list; then the
        // whole list is replaced through the setter.
        this.AskUntilAnswered(static () => Village.PromiseCollectionGetFromPlayerVillages(OwnPlayer.Get().id)).Then(villages => ownVillages = [.. villages]).Done();
    }

    protected override async Promise<List<Village>> DoBackendSearch(string text) =>
        [.. await Village.PromiseCollectionGetByFindNearbyVillages(text)];

    protected override Promise<Village> GetPromise(int id) => Village.PromiseGet(id, forceFetch: false);

    protected override int Id(Village thing) => thing.id;
}
