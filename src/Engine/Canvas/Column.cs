/*
 * Stacks the gathered children downwards. GetWidth takes the widest child and GetHeight the sum of
 * heights, while Arrange shares out the real height and puts each child in its place. Measuring
 * and arranging both go through WidthOf, so a child's height is asked for the width it is then
 * given.
 */
namespace Velmora.Engine;

/// <summary>Children below each other, as wide as the column unless aligned otherwise.</summary>
public sealed class Column : Layout
{
    public Column() => AlignX = Align.Stretch;

    internal override float GetWidth(Want want)
    {
        var width = 0f;
        foreach (var child in Gather())
            width = MathF.Max(width, GetWidth(child, want));
        return want == Want.Flexible ? width : width + Padding.Across;
    }

    internal override float GetHeight(Want want, float width)
    {
        var children = Gather();
        var sum = 0f;
        foreach (var child in children)
            sum += GetHeight(child, want, WidthOf(child, width - Padding.Across));
        // Gaps lie only between children: three with a gap of 10 add 20, and none must not add a
        // negative one.
        return want == Want.Flexible ? sum : sum + Gap * Math.Max(0, children.Count - 1) + Padding.Along;
    }

    internal override void Arrange(Box box)
    {
        var children = Gather();
        var room = box.Width - Padding.Across;
        var gaps = Gap * Math.Max(0, children.Count - 1);
        using var heights = new Shares(children.Count);
        for (var i = 0; i < children.Count; i++)
        {
            var width = WidthOf(children[i], room);
            heights.Lengths[i] = children[i].GetPreferredHeight(width);
            heights.Flexible[i] = children[i].FlexibleHeight;
        }
        var free = box.Height - Padding.Along - gaps;
        // Least heights are asked for only when the preferred ones don't fit, which spares
        // measuring in the usual case.
        for (var i = 0; i < children.Count && heights.Sum > free; i++)
            heights.Least[i] = children[i].GetLeastHeight(WidthOf(children[i], room));
        heights.Fit(free, AlignY == Align.Stretch);
        // Has to follow Fit, because the start depends on the sum of the final heights.
        var down = Padding.Top + Begin(AlignY, box.Height - Padding.Along, heights.Sum + gaps);
        for (var i = 0; i < children.Count; i++)
        {
            var width = WidthOf(children[i], room);
            Put(box, children[i], Padding.Start + Begin(AlignX, room, width), down, width, heights.Lengths[i]);
            down += heights.Lengths[i] + Gap;
        }
    }

    /// <summary>
    /// A child with a flexible share gets the full room even when the column doesn't stretch;
    /// others keep their preferred width, cut to the room.
    /// </summary>
    private float WidthOf(Box child, float room) =>
        AlignX == Align.Stretch || child.FlexibleWidth > 0 ? room : MathF.Min(room, child.PreferredWidth);
}
