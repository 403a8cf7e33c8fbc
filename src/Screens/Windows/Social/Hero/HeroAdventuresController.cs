using DODezade.UIComponents.Windows;
using DODezade.Utilities;
using RADadedudev.GraphQL;
using RestAPI.Model;
using Velmora.Game.Backend.Rest;
using Velmora.Game.Session;
using Velmora.Rules;
using Velmora.Screens.Windows;
using Building = DODezade.Generated.GraphQL.Building;
using EventType = RestAPI.Model.SendTroopsRequestBody.EventTypeEnum;

namespace DODezade.Scripts.UIComponents.Windows.Hero;

/// <summary>Where adventures wait, and how far they are from each of the player's villages.</summary>
public class HeroAdventuresController : DetailWindowTabController
{
    private const EventType Support = EventType.NUMBER_5;
    private const EventType OnAdventure = EventType.NUMBER_50;

    private OwnHero? ownHero;
    private OwnVillage? currentVillage;
    private HeroEquipment? things;
    // Where the hero was, and how many places were known, when the list was asked for.
    private (int Village, int Amount) asked;

    /// <summary>Where the hero is; while he is away, the player's village.</summary>
    [ObservableValue] public int currentVillageId { get; private set => Set(ref field, value); }

    /// <summary>The ways are counted from here.</summary>
    [ObservableValue] public OwnVillage? selectedVillage { get; private set => Set(ref field, value); }

    [ObservableValue] public bool otherVillagesExpanded { get; set => Set(ref field, value); }

    [ObservableValue] public bool sendButtonActive { get; private set => Set(ref field, value); }

    /// <summary>The reason while he can't set out.</summary>
    [ObservableValue] public string whyNot { get; private set => Set(ref field, value); } = "";

    /// <summary>He is in the village that is chosen.</summary>
    [ObservableValue] public bool isHeroThere { get; private set => Set(ref field, value); }

    /// <summary>The hero can move to the village that is chosen.</summary>
    [ObservableValue] public bool relocateButtonActive { get; private set => Set(ref field, value); }

    /// <summary>In seconds, from where he is.</summary>
    [ObservableValue] public int durationToSelectedVillage { get; private set => Set(ref field, value); }

    [ObservableValue] public ObservableList<AdventureWithDuration> adventuresWithDuration { get; } = [];

    [ObservableValue] public GraphQLFetchableList<Adventure>? adventures { get; private set => Set(ref field, value); }

    /// <summary>No hero finds silver in the worlds of this device.</summary>
    [ObservableValue] public bool mayFindSilver => !OwnWorlds.IsPlayed;

    public override void OnOpen(int tabNumber)
    {
        ownHero = OwnHero.GetFromOwnPlayerHero(forceRefresh: true);
        adventures = Adventure.CollectionGetFromOwnPlayerHeroAdventures(forceRefresh: true);
        things = HeroEquipment.GetFromOwnPlayerHeroEquipment(forceRefresh: true);
        asked = default;
        ObserveWhole(adventures, UpdateAdventures, deepObserve: true, instantlyCallWhenFilled: true);
        ObserveWhole(things, UpdateAdventures, deepObserve: true, instantlyCallWhenFilled: true);
        ObserveWhole(ownHero, UpdateAdventures, deepObserve: true, instantlyCallWhenFilled: true);
    }

    [UICallable]
    public Promise StartAdventure(Adventure adventure) => SendHeroSomewhere(OnAdventure, adventure.mapId, relocate: false);

    [UICallable]
    public Promise SendHeroToSelectedVillage() => SendHeroSomewhere(Support, selectedVillage!.mapId, relocate: true);

    [UICallable]
    public void OpenMyVillagesPopup()
    {
        var window = StageServiceProvider.Get<IWindowsService>().ShowWindow(DetailWindows.MyOtherVillagesPopup, deactivateLastWindow: false);
        (window as MyOtherVillagesController)?.Setup(ChooseVillage, selectedVillage?.id ?? 0);
    }

    [UICallable]
    public void ToggleVillageExpanded() => otherVillagesExpanded = !otherVillagesExpanded;

    private void ChooseVillage(OwnVillage village)
    {
        selectedVillage = village;
        UpdateAdventures();
    }

    private void UpdateAdventures()
    {
        if (ownHero is not { isFilled: true })
            return;
        // He may help a neighbour, whose village isn't the player's.
        var inVillage = ownHero.status?.inVillage?.id;
        var isAtHome = OwnVillage.CollectionGetNoFetchFromOwnPlayerVillages().Any(village => village.id == inVillage);
        var start = OwnVillage.Get(isAtHome ? inVillage!.Value : OwnPlayer.Get().currentVillageId);
        // Until the player chooses another village, the ways start where the hero is, and while he is away, where he was.
        if (selectedVillage is null || (isAtHome && selectedVillage == currentVillage))
            selectedVillage = start;
        currentVillage = start;
        currentVillageId = start.id;
        isHeroThere = isAtHome && selectedVillage == start;
        AskAgain();

        var bonus = StageServiceProvider.Get<IArtefactService>().GetActiveBonus(Artefact.Type.TitanBoots, currentVillageId);
        var bare = Math.Max(1, ownHero.speed * (bonus > 0 ? bonus : 1));
        var speed = Hasten(bare, EffectType.MORE_ARMY_SPEED);
        var boots = things!.Sum(EffectType.MORE_TROOPS_SPEED);
        // The drill field of the village that he leaves; one that isn't built yet shortens nothing.
        var drillField = BuildingEffects.Of(currentVillage, Building.TypeId.TournamentSquare) is > 0 and var effect ? effect : 100;
        adventuresWithDuration.SyncWith(
            adventures!, static (row, adventure) => ReferenceEquals(row.adventure, adventure), static adventure => new() { adventure = adventure });
        foreach (var row in adventuresWithDuration)
        {
            row.distanceOnMap = DistanceTo((row.adventure!.x, row.adventure.y));
            var cells = Travel.Shortened(row.distanceOnMap, drillField + boots);
            row.durationFromSelectedVillage = WholeSeconds(cells, speed);
            row.durationDiff = Math.Sign(row.durationFromSelectedVillage - row.adventure.travelingDuration);
            row.distance = MathF.Round(cells, 2);
        }

        // The page shows the nearest first.
        adventuresWithDuration.TriggerUpdate();
        durationToSelectedVillage = WholeSeconds(
            Travel.Shortened(DistanceTo((currentVillage.x, currentVillage.y)), 100 + boots), Hasten(bare, EffectType.MORE_ARMY_SPEED, EffectType.MORE_SPEED_BETWEEN_OWN_VILLAGES));
        var isIdle = ownHero.status?.statusEnum == HeroStatus.Status.Idle;
        var hasRallyPoint = currentVillage.GetBuilding(Building.TypeId.RallyPoint) is not null;
        whyNot = Translate.DoTranslate(ownHero.WhyDead ?? (isIdle && !hasRallyPoint ? "hero_noRallyPoint" : "hero_adventures_notNow"));
        (sendButtonActive, relocateButtonActive) =
            (isIdle && hasRallyPoint && selectedVillage == currentVillage, isIdle && hasRallyPoint && selectedVillage != currentVillage);
    }

    // The server counts the ways from where the hero is, and finds new places while the page is open.
    private void AskAgain()
    {
        var now = (currentVillageId, ownHero!.adventuresAmount);
        if (asked != default && asked != now)
            Adventure.CollectionGetFromOwnPlayerHeroAdventures(forceRefresh: true);
        asked = now;
    }

    private float Hasten(float speed, params EffectType[] kinds) => speed * (100 + kinds.Sum(things!.Sum)) / 100;

    private float DistanceTo((int X, int Y) place) =>
        StageServiceProvider.Get<IMapPositionService>().GetDistance((selectedVillage!.x, selectedVillage.y), place, BootstrapData.Get());

    private static int WholeSeconds(float cells, float speed) => (int)Math.Round((double)Travel.Seconds(cells, speed));

    private async Promise SendHeroSomewhere(EventType eventType, int targetMapId, bool relocate)
    {
        if (ownHero?.status?.inVillage is not { } start)
            return;
        var body = new SendTroopsRequestBody(
            SendTroopsRequestBody.ActionEnum.TroopsSend, villageId: start.id, troopType: SendTroopsRequestBody.TroopTypeEnum.NUMBER_1,
            target: new(mapId: targetMapId), redeployHero: relocate, eventType: eventType,
            troops: [new(t11: 1, catapultTarget1: 0, catapultTarget2: 0, villageId: ownHero.homeVillage?.id)]);
        var api = StageServiceProvider.Get<IRestApiService>().TroopApi;
        try
        {
            await TwoStepCommand.Send(api.SendTroopsGetOneTimeToken(body), nonce => api.SendTroopsConfirmAction(nonce, body));
        }
        finally
        {
            // After a refusal, too: somebody may have sent him from another device.
            OwnHero.GetFromOwnPlayerHero(forceRefresh: true);
            if (eventType == OnAdventure)
                Adventure.CollectionGetFromOwnPlayerHeroAdventures(forceRefresh: true);
        }

        TroopsMovementOverview.Get().Update(0);
        if (eventType == OnAdventure)
            Toasts.Success("hero_adventures_sent");
    }
}
