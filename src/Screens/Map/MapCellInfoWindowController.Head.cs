using System.Globalization;
using DODezade.Map;

namespace DODezade.UIComponents.Windows;

// What stands over the window: the name of the place, and whose it is.
public partial class MapCellInfoWindowController
{
    [ObservableValue] public string title { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public string second { get; private set => Set(ref field, value); } = "";

    /// <summary>What stands there; for wild land the land itself.</summary>
    [ObservableValue] public string picture { get; private set => Set(ref field, value); } = "";

    /// <summary>Under clouds each village looks like the valley that it stands in.</summary>
    [ObservableValue] public bool isUnderClouds { get; private set => Set(ref field, value); }

    /// <summary>Until the cell is set again, nobody knows who lives there.</summary>
    public void WaitForClouds()
    {
        isUnderClouds = mapCellData?.typeEnum == MapCell.Type.Valley;
        UpdateHead();
    }

    private void UpdateHead()
    {
        if (mapCellData is not { } cell)
            return;
        title = isUnderClouds ? Translate.DoTranslate("pleaseWait")
            : cell.village is { nameDecoded.Length: > 0 and var _ } village ? village.nameDecoded : cell.MapCellTypeName();
        picture = cell switch
        {
            { village: { } there } => $"vid{there.tribeId}dorf{there.size}",
            { oasis: { } oasis } => $"fullOasisType{oasis.type}{(cell.typeEnum == MapCell.Type.FreeOasis ? "Free" : "Occupied")}",
            { typeEnum: MapCell.Type.Valley, groundTypeEnum: not MapCell.GroundType.Desert, landDistribution: > 0 and var fields } when !MapCellRenderer.IsCellDeathZone(cell.x, cell.y) => $"grassland{fields - 1}",
            _ => MapCellRenderer.GetWildLand(cell),
        };
        List<string> parts = [string.Create(CultureInfo.CurrentCulture, $"({cell.x}|{cell.y})").Replace('-', '−')];
        if (ownerPlayer is { nameDecoded.Length: > 0 } owner)
        {
            parts.Add(ownerAlliance is { tagDecoded.Length: > 0 } alliance ? $"{owner.nameDecoded} [{alliance.tagDecoded}]" : owner.nameDecoded);
            var relation = ownPlayer!.GetRelationToPlayer(owner);
            parts.Add(Translate.DoTranslate(relation == TargetRelation.Neutral && ownPlayer.GetPactWith(owner) is > 0 and var pact ? $"map_pact_{(int)pact}" : $"map_relation_{(int)relation}"));
        }

        second = string.Join(" · ", parts);
    }
}
