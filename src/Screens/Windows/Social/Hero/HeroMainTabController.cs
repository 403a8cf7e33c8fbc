/*
 * Shows the hero's state and sends the player's orders about him: attribute points, production,
 * hiding and revival. OnOpen fetches the hero and observes him twice, with UpdateHero for the
 * plain values, the bucket and the regeneration, and with UpdateAttributes for the rows in which
 * points are chosen. OnEnabled adds the current village, whose stock decides whether a revival can
 * be paid. Attributes, production and hiding are sent through SaveEverything, which puts the shown
 * values back after a refusal. Values from the server pass through the same properties as the
 * player's input, so the setters must tell the two apart.
 */
using DODezade.Scripts.DataManagementHelpers;
using DODezade.UIComponents.Windows;
using RestAPI.Model;
using Velmora.Screens.Texts;

namespace DODezade.Scripts.UIComponents.Windows.Hero;

/// <summary>What the hero can do: his points, what he makes, how he heals, and how he comes back from the dead.</summary>
public class HeroMainTabController : DetailWindowTabController
{
    private OwnHero? hero;

    /// <summary>What the server was last told, or said itself: he hides.</summary>
    private bool isKnownToHide;

    [ObservableValue] public OwnVillage? ownVillage { get; private set => Set(ref field, value); }

    [ObservableValue] public ResourceAmounts reviveCosts { get; private set => Set(ref field, value); } = new();

    [ObservableValue] public bool reviveCostAvailable { get; private set => Set(ref field, value); }

    /// <summary>Why he can't be brought back; empty if he can.</summary>
    [ObservableValue] public string whyNotRevived { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public HeroInventoryItem? bucketAvailable { get; private set => Set(ref field, value); }

    [ObservableValue] public bool bucketIsOnCooldown { get; private set => Set(ref field, value); }

    [ObservableValue] public ObservableList<HeroAttributeItem> heroAttributes { get; } = [];

    /// <summary>What is left after the choice that isn't saved yet.</summary>
    [ObservableValue] public int modifiedAvailablePoints { get; private set => Set(ref field, value); }

    /// <summary>Points that are chosen and not saved yet.</summary>
    [ObservableValue] public int pendingPoints { get; private set => Set(ref field, value); }

    /// <summary>
    /// True only while no free points have been seen since OnOpen: UpdateHero can turn it false,
    /// but never true again.
    /// </summary>
    [ObservableValue] public bool hadNoPointsAvailable { get; private set => Set(ref field, value); }

    [ObservableValue]
    public ResourceTypes currentProductionSetting
    {
        get;
        private set
        {
            if (Set(ref field, value))
                NotifyObservers(nameof(chosenProduction));
        }
    }

    /// <summary>The same as a number, for the choice on the page.</summary>
    [ObservableValue]
    public int chosenProduction
    {
        get => (int)currentProductionSetting;
        set
        {
            // The guard stops the page from sending a request when it merely writes back the value
            // it was notified of.
            if (value != chosenProduction)
                SetProductionType((ResourceTypes)value).Done();
        }
    }

    /// <summary>Of each resource, if he makes nothing else.</summary>
    [ObservableValue] public ResourceAmounts possibleProduction { get; private set => Set(ref field, value); } = new();

    [ObservableValue] public int possibleProductionForAll { get; private set => Set(ref field, value); }

    [ObservableValue] public ResourceAmounts currentProduction { get; private set => Set(ref field, value); } = new();

    [ObservableValue] public bool regenerationFoldoutVisible { get; set => Set(ref field, value); }

    [ObservableValue] public int regenerationBase { get; private set => Set(ref field, value); }

    [ObservableValue] public int regenerationEquipment { get; private set => Set(ref field, value); }

    [ObservableValue] public int regenerationSum { get; private set => Set(ref field, value); }

    [ObservableValue] public int nextHeroLevel { get; private set => Set(ref field, value); }

    /// <summary>He stays out of battles at home. Only the player's own change is sent; one that the server tells of is no order.</summary>
    [ObservableValue]
    public bool hidesFromBattles
    {
        get;
        set
        {
            // Three cases send nothing: the value is unchanged, the hero isn't loaded yet, or the
            // server already knows. For example, ShowHero sets isKnownToHide to true and then this
            // to true, so both agree and no request goes out; a click to false differs from it and
            // is sent.
            if (!Set(ref field, value) || hero is not { isFilled: true } || isKnownToHide == value)
                return;
            isKnownToHide = value;
            SaveEverything(saveAttributes: false, saveProductionType: false, saveHero: true).Done();
        }
    }

    public override void OnOpen(int tabNumber)
    {
        // The field is about to point to what the new fetch returns, so the earlier hero is let go
        // first.
        StopObserving(hero);
        // A reward may have taught him something since: only level and experience are kept fresh outside.
        hero = OwnHero.GetFromOwnPlayerHero(forceRefresh: true);
        // Drops choices that were never saved; UpdateAttributes would otherwise keep the rows
        // whose attribute object is the same.
        heroAttributes.Clear();
        // His things may have moved since, and another may lie in its place.
        bucketAvailable = null;
        hadNoPointsAvailable = hero.availablePoints == 0;
        ObserveWhole(hero, UpdateHero, deepObserve: true, instantlyCallWhenFilled: true);
        ObserveWhole(hero, UpdateAttributes, deepObserve: true, instantlyCallWhenFilled: true);
    }

    [UICallable]
    public Promise SaveAttributes() => SaveEverything(saveAttributes: true, saveProductionType: false, saveHero: false);

    [UICallable]
    public Promise SetProductionType(ResourceTypes newType)
    {
        currentProductionSetting = newType;
        return SaveEverything(saveAttributes: false, saveProductionType: true, saveHero: false);
    }

    [UICallable]
    public async Promise ReviveHero()
    {
        try
        {
            // If this throws, the refreshes below still run and the error then goes on to the
            // caller.
            await StageServiceProvider.Get<IRestApiService>().HeroApi.HeroRevive(new(HeroReviveRequestBody.ActionEnum.HeroRevive));
        }
        finally
        {
            // After a refusal, too: another device may have been quicker.
            OwnHero.GetFromOwnPlayerHero(forceRefresh: true);
            ownVillage?.Update((int)OwnVillage.Query.All);
        }
    }

    /// <summary>Turns other resources into those that are missing.</summary>
    [UICallable]
    public void ExchangeForRevival() => Opener.ShowExchangeResourcesForReviveHero(reviveCosts);

    [UICallable]
    public async Promise ReviveHeroWithBucket()
    {
        // No bucket has been found, or FindBucket isn't done yet: nothing is used up.
        if (bucketAvailable is not { } bucket)
            return;
        await bucket.Use(amount: 1);
        hero?.Update((int)OwnHero.Query.All);
    }

    /// <summary>The place where he is, or where he goes.</summary>
    [UICallable]
    public void ShowOnMap()
    {
        // Without a hero, a status or a cell above 0 there is no place to show, and the call does
        // nothing.
        if (hero?.status?.shownMapCellId is > 0 and var cell)
            MapPlace.Show(cell);
    }

    [UICallable]
    public void ToggleRegenerationFoldout() => regenerationFoldoutVisible = !regenerationFoldoutVisible;

    protected override void OnCreated()
    {
        base.OnCreated();
        ownVillage = OwnVillage.Get(OwnPlayer.Get().currentVillageId);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        RepeatedCallHelper.StopRepeatedCalling(LookWhetherBucketIsFull);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // The cooldown ends by the passing of time alone, which no observed object reports, so it
        // is looked at again and again while the page is enabled.
        RepeatedCallHelper.RepeatedCallingUnique(LookWhetherBucketIsFull, 1.0, Node);
        regenerationFoldoutVisible = false;
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);
    }

    private void CurrentVillageChanged(OwnVillage newVillage)
    {
        StopObserving(ownVillage);
        ownVillage = newVillage;
        // Stock that comes in can make the revival affordable, so a change of resources runs
        // UpdateHero again. If the village comes before the hero, UpdateHero returns at once and
        // the hero's own observer catches up later.
        ObserveProperty(ownVillage, nameof(OwnVillage.resources), UpdateHero);
    }

    private void UpdateHero()
    {
        if (hero is not { isFilled: true })
            return;
        hadNoPointsAvailable &= hero.availablePoints == 0;
        // Has to come before SumEquipment, which adds to the regenerationBase that is set here.
        ShowHero();
        // Neither this nor SumEquipment is awaited: the plain values show at once, and bucket and
        // equipment follow when their fetches are done.
        FindBucket().Done();
        SumEquipment().Done();
        UpdateRemainingPoints();
    }

    private void ShowHero()
    {
        reviveCosts = new(hero!.regenerationCosts);
        // Unknown stock counts as not enough, because a null result doesn't equal true.
        reviveCostAvailable = ownVillage?.resources?.resourceAmounts?.IsMoreOrEqualThan(reviveCosts) == true;
        // Only the first obstacle is named, in the order rally point, crop, cost. A hero who lacks
        // both rally point and resources gets the text about the rally point.
        whyNotRevived = !hero.hasRallyPointForRegeneration ? Translate.DoTranslate("hero_reviveNoRallyPoint")
            : !hero.enoughCropProductionForRegeneration ? Translate.DoTranslate("hero_reviveNoCrop")
            : reviveCostAvailable ? "" : Translate.DoTranslate("hero_reviveTooDear");
        possibleProduction = new(hero.productionTypes, skipType0: true);
        // The first entry is the amount for all resources together, which is why the line above
        // skips it; without entries it is 0.
        possibleProductionForAll = (int)(hero.productionTypes is [var first, ..] ? first.amount : 0);
        currentProduction = new(hero.production);
        // Also without points in it he keeps his choice.
        currentProductionSetting = (ResourceTypes)hero.productionType;
        // Assigned from right to left: isKnownToHide is already equal when the setter of
        // hidesFromBattles runs, so the server's own value isn't sent back to it.
        hidesFromBattles = isKnownToHide = hero.hide;
        regenerationBase = hero.regenerationRate;
        nextHeroLevel = hero.level + 1;
    }

    private async Promise FindBucket()
    {
        var items = await HeroInventoryItem.PromiseCollectionGetFromOwnPlayerHeroInventory(HeroInventoryItem.Query.All, forceFetch: true);
        bucketAvailable = items.FirstOrDefault(static item => item.typeIdEnum == HeroInventoryItem.TypeIdEnum.BucketOfWater);
        // Looked at now, so that a bucket just found doesn't seem ready until the next repeated
        // call.
        LookWhetherBucketIsFull();
    }

    /// <summary>
    /// True while the next use lies ahead: nextUsageAt 1000 at time 990 gives true, at time 1000
    /// false. Without a bucket or a cooldown the comparison with null gives false.
    /// </summary>
    private void LookWhetherBucketIsFull() => bucketIsOnCooldown = bucketAvailable?.cooldown?.nextUsageAt > GameHelper.GetTimestamp();

    private async Promise SumEquipment()
    {
        var equipment = await HeroEquipment.PromiseGetFromOwnPlayerHeroEquipment(HeroEquipment.Query.All, forceFetch: true);
        regenerationEquipment = equipment.Sum(EffectType.MORE_HEALTH_POINTS);
        regenerationSum = regenerationBase + regenerationEquipment;
    }

    /// <summary>
    /// Matches rows to attributes by index and replaces only those whose attribute is another
    /// object, so an unchanged attribute keeps the points that are chosen in it but not saved. A
    /// replaced row is let go first, or its later input would still run AttributePointInputChanged.
    /// </summary>
    private void UpdateAttributes()
    {
        heroAttributes.StopNotifying();
        var attributes = hero!.attributes ?? [];
        for (var index = 0; index < attributes.Count; index++)
        {
            var row = index < heroAttributes.Count ? heroAttributes[index] : null;
            if (row is not null && ReferenceEquals(row.attribute, attributes[index]))
                continue;
            row?.StopObserving(AttributePointInputChanged);
            var fresh = new HeroAttributeItem(attributes[index]);
            if (row is null)
                heroAttributes.Add(fresh);
            else
                heroAttributes[index] = fresh;
            // Observed only after it is in the list, because the instant call goes through
            // heroAttributes and has to find this row there.
            fresh.ObserveWhole(AttributePointInputChanged, instantlyCallWhenFilled: true, deepObserve: true);
        }

        heroAttributes.ResumeNotifying();
        UpdateRemainingPoints();
    }

    /// <summary>
    /// Cuts each row's input down to what can be paid. A row may reach its used points plus the
    /// smaller of the room up to maxPoints and the free points, its own accepted ones included.
    /// With used 10, accepted 2, 3 points still free and a wide maximum, most is 10 + 5 = 15, so an
    /// input of 20 becomes 15. If selectedPoints is then 5, 3 - (5 - 2) leaves 0 for the rows after
    /// it.
    /// </summary>
    private void AttributePointInputChanged()
    {
        var available = modifiedAvailablePoints;
        foreach (var row in heroAttributes)
        {
            var (used, before) = (row.attribute.usedPoints, row.acceptedPoints);
            // The inner maximum keeps most from falling below used, for which Math.Clamp would
            // throw.
            var most = used + Math.Max(0, Math.Min(row.attribute.maxPoints - used, available + before));
            row.SetPoint(Math.Clamp(row.modifiedUsedPoints, used, most));
            available -= row.selectedPoints - before;
        }

        UpdateRemainingPoints();
    }

    /// <summary>
    /// Counts afresh from the hero's own points instead of adjusting the last result, so it can be
    /// called at any time: 5 available with 2 and 1 selected leave 2. Before a hero is there it
    /// starts from 0, and it doesn't go below that.
    /// </summary>
    private void UpdateRemainingPoints()
    {
        var left = hero?.availablePoints ?? 0;
        foreach (var row in heroAttributes)
            left = Math.Max(0, left - row.selectedPoints);
        modifiedAvailablePoints = left;
        pendingPoints = heroAttributes.Sum(static row => row.selectedPoints);
        foreach (var row in heroAttributes)
            row.UpdatePointAddDisabled(left);
    }

    private async Promise SaveEverything(bool saveAttributes, bool saveProductionType, bool saveHero)
    {
        // Only the part that was asked for is filled and the others stay null, so saving the
        // production doesn't send points that are still being chosen.
        var change = new ChangeHeroAttributes(
            attackBehaviour: !saveHero ? null : hidesFromBattles ? ChangeHeroAttributes.AttackBehaviourEnum.Hide : ChangeHeroAttributes.AttackBehaviourEnum.Stay,
            resource: saveProductionType ? (ChangeHeroAttributes.ResourceEnum)currentProductionSetting : null,
            attributes: saveAttributes ? new(power: PointsOf(0), offBonus: PointsOf(1), defBonus: PointsOf(2), productionPoints: PointsOf(3)) : null);
        try
        {
            await StageServiceProvider.Get<IRestApiService>().HeroApi.HeroAttributes(change);
        }
        catch
        {
            // What was refused must not stay on the screen as if it were so.
            ShowHero();
            // If ShowHero finds the setting unchanged, its setter notifies nobody, and the page
            // could go on showing the refused choice.
            RequestLateNotifyObservers(nameof(chosenProduction));
            throw;
        }

        // What he brings in is a part of what the village does.
        if (saveProductionType || saveAttributes)
            ownVillage?.Update((int)OwnVillage.Query.Resources);
        // Until then the same points are on offer.
        await OwnHero.PromiseGetFromOwnPlayerHero();
    }

    /// <summary>
    /// The row's position decides which attribute the points go to: 0 power, 1 offBonus, 2
    /// defBonus, 3 productionPoints. A change in the order of heroAttributes would send them to the
    /// wrong one; a row that isn't there counts as 0.
    /// </summary>
    private int PointsOf(int row) => row < heroAttributes.Count ? heroAttributes[row].selectedPoints : 0;
}
