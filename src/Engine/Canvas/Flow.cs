/*
 * Breaks children into lines and stacks the lines downwards. Run does this both for measuring,
 * without a box, and for Arrange, with one, so the height told and the places given come from the
 * same breaks. Line finds the height of one line and, given a box, puts its children there.
 */
namespace Velmora.Engine;

/// <summary>Children side by side, going on in the next line where there is no more room, like words.</summary>
public sealed class Flow : Layout
{
    /// <summary>Between lines; <see cref="Layout.Gap"/> when negative.</summary>
    [Stored] public float GapY { get; set => Set(ref field, value); } = -1;

    private float LineGap => GapY < 0 ? Gap : GapY;

    internal override float GetWidth(Want want)
    {
        var width = 0f;
        foreach (var child in Gather())
        {
            var wanted = GetWidth(child, want);
            // Preferred means everything in one line: 30 and 40 with a gap of 5 make 75. Otherwise
            // the widest child decides, since lines can break between any two.
            width = want == Want.Preferred && width > 0 ? width + Gap + wanted : MathF.Max(width, wanted);
        }
        return want == Want.Flexible ? width : width + Padding.Across;
    }

    internal override float GetHeight(Want want, float width) => want == Want.Flexible ? 0 : Run(null, width);

    internal override void Arrange(Box box) => Run(box, box.Width);

    /// <summary>Breaks the lines, places the children if there is a box, and tells the height.</summary>
    private float Run(Box? box, float width)
    {
        var children = Gather();
        var room = width - Padding.Across;
        var down = Padding.Top;
        // No step here: first moves to end below. A line takes at least one child, however wide,
        // or this would never finish.
        for (var first = 0; first < children.Count;)
        {
            var (end, length, flexible) = (first, 0f, 0f);
            while (end < children.Count)
            {
                // One that takes whatever is left asks only for its least.
                var wanted = MathF.Min(room, Wanted(children[end]));
                // The small tolerance keeps rounding from breaking a line that just fits. With
                // room 100 and gap 10, 60 and 50 need 120, so the second child starts a new line.
                if (end > first && length + Gap + wanted > room + 0.01f)
                    break;
                length += wanted + (end > first ? Gap : 0);
                flexible += children[end].FlexibleWidth;
                end++;
            }
            down += (first > 0 ? LineGap : 0) + Line(box, children, first, end, room, length, flexible, down + (first > 0 ? LineGap : 0));
            first = end;
        }
        return down + Padding.Bottom;
    }

    private float Line(Box? box, List<Box> children, int first, int end, float room, float length, float flexible, float down)
    {
        var spare = MathF.Max(0, room - length);
        var height = 0f;
        for (var i = first; i < end; i++)
            height = MathF.Max(height, children[i].GetPreferredHeight(WidthOf(children[i])));
        // When only measuring, the height is all that's needed and nothing may be moved.
        if (box is null)
            return height;
        // Flexible children use up the spare room, so nothing is left to align.
        var x = Padding.Start + (flexible > 0 ? 0 : Begin(AlignX, room, length));
        for (var i = first; i < end; i++)
        {
            var width = WidthOf(children[i]);
            var own = AlignY == Align.Stretch ? height : children[i].GetPreferredHeight(width);
            Put(box, children[i], x, down + Begin(AlignY, height, own), width, own);
            x += width + Gap;
        }
        return height;

        // Spare room is split by share: room 200 and length 140 leave 60, so shares 1 and 2 add 20
        // and 40. The check for 0 avoids dividing by it.
        float WidthOf(Box child) =>
            MathF.Min(room, Wanted(child)) + (flexible > 0 ? spare * child.FlexibleWidth / flexible : 0);
    }

    private static float Wanted(Box child) => child.FlexibleWidth > 0 ? child.LeastWidth : child.PreferredWidth;
}
