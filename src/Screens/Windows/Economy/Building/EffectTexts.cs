using TypeId = DODezade.Generated.GraphQL.Building.TypeId;

namespace DODezade.UIComponents.Windows;

/// <summary>How the effect of a kind of building is written.</summary>
internal static class EffectTexts
{
    public static bool IsPercentage(TypeId type) => type is (>= TypeId.Sawmill and <= TypeId.Bakery) or TypeId.TournamentSquare or TypeId.MainBuilding or TypeId.Barracks
        or TypeId.Stable or TypeId.Workshop or TypeId.GreatBarracks or TypeId.GreatStable or TypeId.StonemasonsLodge or TypeId.HorseDrinkingTrough or TypeId.Waterworks
        or TypeId.TradeOffice or TypeId.Brewery;

    /// <param name="isPartial">Walls and feasts add halves, which whole numbers would hide.</param>
    public static string AmountKey(TypeId type, bool isPartial) =>
        IsPercentage(type) ? "infoTab_effectPercentage" : isPartial ? "infoTab_partialEffect" : "infoTab_genericEffect";
}
