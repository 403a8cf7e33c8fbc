namespace Velmora.Pictures;

/// <summary>
/// What is drawn on one or more cells of the map. A cell is one unit wide; x runs east and y south from its north-west corner.
/// Pictures reach beyond their cells, so that neighbours can overlap.
/// </summary>
/// <param name="Columns">How many cells wide.</param>
/// <param name="Rows">How many cells high.</param>
/// <param name="Margin">How far the picture reaches beyond them on each side.</param>
/// <param name="Above">How much further it reaches to the north, for what is high.</param>
internal sealed record MapFrame(int Columns = 1, int Rows = 1, float Margin = MapFrame.Reach, float Above = 0)
{
    public const float Reach = 0.25f;

    public SKSize Size => new(Columns + 2 * Margin, Rows + 2 * Margin + Above);

    /// <summary>Where the middle of the north-west cell lies in the picture, from 0 to 1 and y up.</summary>
    public Vector2 Cell => new((Margin + 0.5f) / Size.Width, 1 - (Margin + Above + 0.5f) / Size.Height);

    /// <summary>Where the corner of the north-west cell lies.</summary>
    public Vector2 Corner => new(Margin / Size.Width, 1 - (Margin + Above) / Size.Height);

    public SKBitmap Draw(Lighting light, float scale, Model model, Material? ground, Quality quality)
    {
        var view = Viewpoint.Map((int)MathF.Round(Size.Width * scale), (int)MathF.Round(Size.Height * scale), scale, Margin * scale, (Margin + Above) * scale);
        return new Shot(model, view) { Ground = ground, Quality = quality }.Draw(light);
    }
}

/// <summary>Colour, alpha and height of the land at a place of a cell.</summary>
internal delegate (Vector3 Color, float Alpha, float Height) Land(float x, float y);
