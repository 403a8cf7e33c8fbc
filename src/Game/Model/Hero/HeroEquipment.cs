namespace DODezade.Generated.GraphQL;

public partial class HeroEquipment
{
    /// <summary>The items as they are now; later changes don't reach the list.</summary>
    public ObservableList<HeroInventoryItem> GetAsArray() =>
        [.. new[] { bag, body, helmet, leftHand, rightHand, shoes, horse }.OfType<HeroInventoryItem>()];

    /// <summary>What all that he wears adds together.</summary>
    public int Sum(EffectType kind) => GetAsArray().SelectMany(static item => item.attributes ?? []).Where(effect => effect.effectType == kind).Sum(static effect => (int)(effect.value ?? 0));

    /// <summary>The same as others see it: without the bag.</summary>
    public Equipment ConvertToEquipment() => new()
    {
        helmet = helmet?.ConvertToInventoryItem(),
        leftHand = leftHand?.ConvertToInventoryItem(),
        rightHand = rightHand?.ConvertToInventoryItem(),
        body = body?.ConvertToInventoryItem(),
        horse = horse?.ConvertToInventoryItem(),
        shoes = shoes?.ConvertToInventoryItem(),
    };
}
