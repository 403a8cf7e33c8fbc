/*
 * Shows a pulsing light over one field while a build order for its slot is under way, and throws
 * stars when its level has risen. The village service hands over a village, CurrentVillageChanged
 * moves the observation to it, and Check then runs on every change of its buildEvents. Light and
 * stars are made by the first Flash and reused. slotId must be set before OnCreated, which looks
 * up the position by it, and landDistribution has to match the village's before Check shows
 * anything.
 */
using System.Numerics;
using DODezade.Utilities;
using SkiaSharp;
using Velmora.Screens.VillageViews;

namespace DODezade.ResourceFields;

/// <summary>Flashes over a field while somebody builds there, and throws stars when it has reached a level.</summary>
public class ResourceFieldUpgradeAnimation : VDMViewModel
{
    private const float InitialOpacity = 0.3f;
    private const int OverlayOrder = 200;
    private const int NoLevel = -1;

    private OwnVillage? ownVillage;
    private PolygonLight? upgradingAnimationObject;
    private StarBurst? levelUpAnimationObject;
    private Tween? flashAnimation;
    private Vector3 levelIndicatorPosition;
    private SKColor flashAnimColor;
    private int level = NoLevel;

    [Stored] public int slotId { get; set; }

    /// <summary>The layout of fields to which this picture belongs.</summary>
    [Stored] public int landDistribution { get; set; }

    [ObservableValue] public bool isUpgrading { get; private set => Set(ref field, value); }

    /// <summary>
    /// Null while there is no village, no list of buildings or no building on this slot.
    /// </summary>
    private Building? Field => ownVillage?.buildings?.Find(building => building.slotId == slotId);

    protected override void OnCreated()
    {
        base.OnCreated();
        var controller = Node.GetInParents<ResourceFieldsController>()!;
        levelIndicatorPosition = controller.slotPositions[slotId];
        flashAnimColor = controller.flashColor!.colorsDict[0];
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);
        Check();
    }

    private void CurrentVillageChanged(OwnVillage village)
    {
        // Lets go of the former village first, or its orders would go on calling Check.
        StopObserveProperty(ownVillage, nameof(OwnVillage.buildEvents));
        ownVillage = village;
        ObserveProperty(village, nameof(OwnVillage.buildEvents), Check);
        // Taken over before Check, so that a change from a village with level 3 here to one with
        // level 7 does not look like a level gained.
        level = Field?.level ?? NoLevel;
        Check();
    }

    private void Check()
    {
        if (ownVillage is null)
            return;
        var isOwnLayout = ownVillage.landDistribution == landDistribution;
        isUpgrading = isOwnLayout && ownVillage.buildEvents?.Exists(order => order.slotId == slotId) == true;
        // Check can come again while the light still pulses; without this a second tween would
        // work on the same colour.
        flashAnimation?.Kill();
        upgradingAnimationObject?.Node.SetActive(isUpgrading);
        if (isUpgrading)
            Flash();
        // With 4 remembered and 5 found, the stars fly and 5 is remembered, so the next Check
        // finds nothing new.
        if (isOwnLayout && Field is { } field && level < field.level)
        {
            // The stars exist once Flash has run; a level that rises without a flash before it is
            // just remembered.
            levelUpAnimationObject?.Play();
            level = field.level;
        }
    }

    private void Flash()
    {
        // Made here and not in OnCreated, so a field on which nothing is built costs no extra
        // nodes.
        if (upgradingAnimationObject is null)
        {
            upgradingAnimationObject = new Node("flash", Node).Add<PolygonLight>();
            (upgradingAnimationObject.Points, upgradingAnimationObject.Order) = (Sibling<PolygonArea>().Points, OverlayOrder);
            levelUpAnimationObject = new Node("stars", Node).Add<StarBurst>();
            (levelUpAnimationObject.Order, levelUpAnimationObject.Node.WorldPosition) = (OverlayOrder + 1, levelIndicatorPosition);
        }

        var light = upgradingAnimationObject;
        // The killed tween may have stopped at any alpha, so each run starts again from 76, which
        // is 255 * 0.3 cut to a byte.
        light.Color = flashAnimColor.WithAlpha((byte)(255 * InitialOpacity));
        flashAnimation = Tween.To(() => light.Color, Show, flashAnimColor.WithAlpha(0), 1).With(Ease.Linear).Repeat(back: true).For(this);

        void Show(SKColor color)
        {
            // While nobody watches, the tween's colours are dropped and the light keeps its last
            // one, which saves redrawing.
            if (Device.IsWatched)
                light.Color = color;
        }
    }
}
