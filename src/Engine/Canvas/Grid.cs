/*
 * Places the children that Gather finds in equal columns, line by line in child order. GetWidth
 * has no room to go by, while GetHeight and Arrange split a given width through the same Divide
 * and LineHeight, so the height asked for matches the lines placed. Gather refills one shared list
 * at each call.
 */
namespace Velmora.Engine;

/// <summary>Children in columns of one width; each line is as high as its highest.</summary>
public sealed class Grid : Layout
{
    public Grid() => AlignX = Align.Stretch;

    /// <summary>0: as many as fit.</summary>
    [Stored] public int Columns { get; set => Set(ref field, value); }

    /// <summary>0: the widest child's. Stretched columns grow beyond it to fill the width.</summary>
    [Stored] public float CellWidth { get; set => Set(ref field, value); }

    /// <summary>0: what the children want.</summary>
    [Stored] public float CellHeight { get; set => Set(ref field, value); }

    /// <summary>Between lines; <see cref="Layout.Gap"/> when negative.</summary>
    [Stored] public float GapY { get; set => Set(ref field, value); } = -1;

    private float LineGap => GapY < 0 ? Gap : GapY;

    internal override float GetWidth(Want want)
    {
        if (want == Want.Flexible)
            return 0;
        var children = Gather();
        // With Columns at 0, the least is one column and the preferred is all children side by
        // side. An empty grid still counts 1, or a gap would be subtracted.
        var columns = Columns > 0 ? Columns : want == Want.Least ? 1 : Math.Max(1, children.Count);
        return columns * Widest(children, want) + (columns - 1) * Gap + Padding.Across;
    }

    internal override float GetHeight(Want want, float width)
    {
        if (want == Want.Flexible)
            return 0;
        var children = Gather();
        var (columns, cell) = Divide(children, width - Padding.Across);
        var sum = Padding.Along;
        for (var first = 0; first < children.Count; first += columns)
            sum += LineHeight(children, first, columns, cell) + (first > 0 ? LineGap : 0);
        return sum;
    }

    internal override void Arrange(Box box)
    {
        var children = Gather();
        var room = box.Width - Padding.Across;
        var (columns, cell) = Divide(children, room);
        // GetHeight includes the padding, so it is compared with the full box height.
        var down = Padding.Top + Begin(AlignY, box.Height, GetHeight(Want.Preferred, box.Width));
        for (var first = 0; first < children.Count; first += columns)
        {
            var height = LineHeight(children, first, columns, cell);
            // Counts all columns even for a short last line, so its cells stay under those above.
            var x = Padding.Start + Begin(AlignX, room, columns * cell + (columns - 1) * Gap);
            for (var i = first; i < Math.Min(first + columns, children.Count); i++)
            {
                Put(box, children[i], x, down, cell, height);
                x += cell + Gap;
            }
            down += height + LineGap;
        }
    }

    private (int Columns, float Cell) Divide(List<Box> children, float room)
    {
        var cell = Widest(children, Want.Preferred);
        // The last column needs no gap, hence the added Gap: room 320, cell 100, gap 10 give
        // 330.01 / 110, so 3. The 0.01 keeps rounding errors from losing a column that just fits.
        var columns = Columns > 0 ? Columns : Math.Max(1, (int)((room + Gap + 0.01f) / MathF.Max(1, cell + Gap)));
        var widest = MathF.Max(0, (room - (columns - 1) * Gap) / columns);
        // Unstretched cells still shrink if Columns asks for too many: 4 in that room get 72.5
        // each.
        return (columns, AlignX == Align.Stretch ? widest : MathF.Min(cell, widest));
    }

    private float Widest(List<Box> children, Want want)
    {
        var width = CellWidth;
        if (width <= 0)
        {
            foreach (var child in children)
                width = MathF.Max(width, GetWidth(child, want));
        }
        return width;
    }

    private float LineHeight(List<Box> children, int first, int columns, float cell)
    {
        var height = CellHeight;
        // A set CellHeight skips the loop; otherwise heights are measured at the final cell width.
        for (var i = first; CellHeight <= 0 && i < Math.Min(first + columns, children.Count); i++)
            height = MathF.Max(height, children[i].GetPreferredHeight(cell));
        return height;
    }
}
