/*
 * Fades a scaffold in over a building and lets stars fly when its level rises. Setting
 * buildingInfo moves the observation to the new info, whose changes arrive in BuildingChanged;
 * that sorts both pictures, compares levels and calls StartLoop while the component runs.
 * OnEnabled calls StartLoop too, so upgradeAnimationIsPlaying keeps the fade from starting twice
 * until OnDisabled clears it. OnCreated has to make the pictures before BuildingChanged can do
 * anything.
 */
using Velmora.Screens.VillageViews;

namespace DODezade.VillageView;

/// <summary>A scaffold over a building that is being built on, and stars when it has reached a level.</summary>
public class BuildingUpgradeAnimationController : InjectableViewModel
{
    private const double QuietAfterVillageChange = 1;
    private const float RiseTime = 0.5f;
    private const float ScaffoldOpacity = 0.7f;

    private BuildingInfo? currentBuildingInfo;
    private Sprite scaffold = null!;
    private StarBurst levelUpAnimation = null!;
    private Tween? rising;
    private bool upgradeAnimationIsPlaying;
    /// <summary>
    /// Before any village is known the time since the last change is infinite, so the scaffold
    /// fades in.
    /// </summary>
    private double lastVillageChange = double.NegativeInfinity;
    private int villageId;
    private int oldBuildingId;
    private int level;

    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public BuildingInfo? buildingInfo
    {
        get;
        set
        {
            SetObject(ref field, value);
            // Setting the same info again must not subscribe a second time.
            if (ReferenceEquals(currentBuildingInfo, value))
                return;
            StopObserving(currentBuildingInfo);
            currentBuildingInfo = value;
            ObserveWhole(currentBuildingInfo, BuildingChanged, deepObserve: true, instantlyCallWhenFilled: true);
        }
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        scaffold = new Node("scaffold", Node).Add<Sprite>();
        (scaffold.Source, scaffold.Pivot) = ("buildings/site", VillageBuildings.PlotInPicture);
        // The stars also fly when the scaffold has gone, so they hang on the building itself.
        levelUpAnimation = new Node("stars", Node.Parent).Add<StarBurst>();
        levelUpAnimation.Pivot = new(0.5f, 0.2f);
        // Catches up on an info that was set before the pictures existed, when BuildingChanged
        // returned early.
        BuildingChanged();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);
        if (currentBuildingInfo is not null)
            StartLoop();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        rising?.Kill();
        upgradeAnimationIsPlaying = false;
    }

    private void CurrentVillageChanged(OwnVillage village)
    {
        // New data of the same village must not restart the quiet time; only another id does.
        if (village.id == villageId)
            return;
        (villageId, lastVillageChange) = (village.id, Clock.RealTime);
    }

    private void BuildingChanged()
    {
        // A village that is hidden gets its buildings before they are made.
        if (currentBuildingInfo?.building is not { } building || levelUpAnimation is null)
            return;
        var order = currentBuildingInfo.villagePosition?.sortingOrder ?? 0;
        (scaffold.Order, levelUpAnimation.Order) = (order + 2, order + 4);
        // Stars need the same building with a higher level than last time. Another building with a
        // higher level in this view sets none off. The old values are therefore overwritten only
        // at the end.
        if (level < building.level && oldBuildingId == building.id)
            GameHelper.PleaseCallNextFrame(levelUpAnimation.Play);
        if (IsRunning)
            StartLoop();
        (level, oldBuildingId) = (building.level, building.id);
    }

    private void StartLoop()
    {
        if (upgradeAnimationIsPlaying)
            return;
        upgradeAnimationIsPlaying = true;
        rising?.Kill();
        // What was being built before the player came here has its scaffold already.
        if (Clock.RealTime - lastVillageChange < QuietAfterVillageChange)
            Show(1);
        else
            rising = Tween.Run(RiseTime, Show).For(this);
    }

    /// <summary>
    /// A share of 1 gives an alpha of 178, as the cast cuts off 178.5.
    /// </summary>
    private void Show(float share) => scaffold.Color = SkiaSharp.SKColors.White.WithAlpha((byte)(255 * ScaffoldOpacity * share));
}
