namespace DODezade.Generated.GraphQL;

public partial class HeroEquipment
{
    /// <summary>The items as they are now; later changes don't reach the list.</summary>
    public ObservableList<HeroInventoryItem> GetAsArray() =>
        [.. new[] { bag, body, helmet, leftHand, rightHand, shoes, horse }.OfType<HeroInventoryItem>()];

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
