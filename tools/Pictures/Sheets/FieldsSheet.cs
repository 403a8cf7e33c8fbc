/*
 * Draws the ground of the fields, lays the fields on it and puts the village in the middle last.
 * The bitmap of the ground is the canvas itself and goes to the caller, who has to dispose of it.
 */
namespace Velmora.Pictures;

/// <summary>All fields of a village as the player sees them.</summary>
internal static class FieldsSheet
{
    private const float Scale = 2;
    private const float VillageWidth = 192;

    public static SKBitmap Draw(Tribe tribe, int land, Lighting light)
    {
        var view = FieldGround.Draw(tribe, light, LandPart.Whole, Scale);
        using var canvas = new SKCanvas(view);
        // Sorted by the lowest corner on the screen, so that a field in front covers the one
        // behind it.
        foreach (var slot in Enumerable.Range(1, FieldPlan.Count).OrderBy(static slot => FieldPlan.Outline(slot).Max(static corner => corner.Y)))
        {
            // The last argument runs from 0 to 3 and shifts every four slots: slot 3 gives 3, slot
            // 4 gives 5 % 4 = 1.
            var field = Field.MakerOf(FieldPlan.TypeOf(land, slot))(tribe, slot, (slot + slot / 4) % 4);
            using var picture = field.Draw(light, Scale);
            var place = (VillageLayout.Middle + FieldPlan.MiddleOf(slot) - new Vector2(field.Size.Width, field.Size.Height) / 2) * Scale;
            canvas.DrawBitmap(picture, place.X, place.Y, SKSamplingOptions.Default);
        }
        // The catalogue must know this name, such as vid6dorf2-night; without it the next line
        // fails.
        var village = Catalogue.Find($"vid{tribe.Number}dorf2{(light.IsNight ? "-night" : "")}")!;
        using var middle = village.Draw(VillageWidth * Scale / village.Size.Width);
        canvas.DrawBitmap(middle, VillageLayout.Middle.X * Scale - middle.Width / 2f, VillageLayout.Middle.Y * Scale - middle.Height / 2f, SKSamplingOptions.Default);
        return view;
    }
}
