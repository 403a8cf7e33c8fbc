using System.Globalization;
using DODezade.Enums;
using DODezade.Generated.GraphQL;
using DODezade.Interfaces.Services;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.Services;
using DODezade.Utilities;
using RADadedudev;
using Velmora.Engine;

namespace DODezade.UIComponents.Windows.RallyPoint;

/// <summary>Where the troops shall go: by coordinates, or to one of the player's own villages.</summary>
public class SendTroopsTargetSelection : VDMViewModel
{
    private (int X, int Y)? asked;

    /// <summary>As typed; the village there is looked up as soon as both are numbers.</summary>
    [ObservableValue] public string x { get; set { if (Set(ref field, value)) FindTarget(); } } = "";

    [ObservableValue] public string y { get; set { if (Set(ref field, value)) FindTarget(); } } = "";

    [ObservableValue] public Village? targetVillage { get; private set => Set(ref field, value); }

    /// <summary>Nobody lives where the player wants to go.</summary>
    [ObservableValue] public bool nothingThere { get; private set => Set(ref field, value); }

    [ObservableValue] public TargetRelation relationToTarget { get; private set => Set(ref field, value); }

    [ObservableValue] public float distance { get; private set => Set(ref field, value); }

    [ObservableValue] public bool sameVillage { get; private set => Set(ref field, value); }

    [ObservableValue] public bool permissibleTarget { get; private set => Set(ref field, value); }

    [ObservableValue] public int totalUnitsAvailable { get; private set => Set(ref field, value); }

    [ObservableValue] public bool enableConfirmButton { get; private set => Set(ref field, value); }

    [ObservableValue] public SendTroopInfo? sendTroopInfo { get; private set => Set(ref field, value); }

    /// <summary>A new sending begins with the target of the last one.</summary>
    public void Setup(SendTroopInfo info)
    {
        sendTroopInfo = info;
        SetTarget(targetVillage);
    }

    public void SetTarget(Village? village)
    {
        asked = village is null ? null : (village.x, village.y);
        if (village is not null)
            (x, y) = (village.x.ToString(CultureInfo.InvariantCulture), village.y.ToString(CultureInfo.InvariantCulture));
        (targetVillage, nothingThere) = (village, false);
        CheckTarget();
    }

    [UICallable]
    public void OpenMyVillagesPopup() => StageServiceProvider.Get<ISharedUIService>().DetailWindowsShowController?.ShowPopup<MyOtherVillagesController>(
        DetailWindows.MyOtherVillagesPopup,
        popup => popup.Setup(village =>
        {
            x = village.x.ToString(CultureInfo.InvariantCulture);
            y = village.y.ToString(CultureInfo.InvariantCulture);
        }));

    private static int? Read(string text) =>
        int.TryParse(text.Trim().Replace('−', '-'), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number) ? number : null;

    private void FindTarget()
    {
        if (Read(x) is { } column && Read(y) is { } row && asked != (column, row))
            _ = FindTarget(column, row);
    }

    private async Promise FindTarget(int column, int row)
    {
        asked = (column, row);
        (targetVillage, nothingThere) = (null, false);
        CheckTarget();
        var cell = await MapCell.PromiseGet(new Coordinate { x = column, y = row });
        // The player has typed on: this answer is for somewhere else.
        if (asked != (column, row))
            return;
        (targetVillage, nothingThere) = (cell.village, cell.village is null);
        CheckTarget();
    }

    private void CheckTarget()
    {
        var player = OwnPlayer.Get();
        if (sendTroopInfo is null || OwnVillage.GetCurrent() is not { } home)
            return;
        var atHome = home.troops?.ownTroopsAtTown;
        totalUnitsAvailable = new TroopAmounts(atHome?.units, home.tribeId, filterZero: true, includeHero: true, allowUnknown: false).GetTotalAmount();
        relationToTarget = player.GetRelationToPlayer(targetVillage?.player);
        sameVillage = targetVillage is not null && targetVillage.id == home.id;
        permissibleTarget = player.IsValidTargetToSendTroops(relationToTarget, targetVillage);
        distance = targetVillage is null ? 0 : MapIdUtility.GetDistance((home.x, home.y), (targetVillage.x, targetVillage.y), BootstrapData.Get());
        enableConfirmButton = targetVillage is not null && totalUnitsAvailable > 0 && !sameVillage && permissibleTarget;
        sendTroopInfo.SetTargetVillage(targetVillage);
    }
}
