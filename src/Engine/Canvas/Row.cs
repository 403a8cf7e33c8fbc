/*
 * Lays children out one after another across the width. Heights depend on widths, so both
 * GetHeight and Arrange first call Share, which turns preferred widths into final ones through
 * Shares.Fit, and only then ask the children for heights. Both dispose the result, which gives its
 * rented array back to the pool.
 */
namespace Velmora.Engine;

/// <summary>Children side by side.</summary>
public sealed class Row : Layout
{
    public Row() => AlignY = Align.Centre;

    internal override float GetWidth(Want want)
    {
        var children = Gather();
        var sum = 0f;
        foreach (var child in children)
            sum += GetWidth(child, want);
        // Flexible values are weights, not lengths, so gaps and padding stay out of them. To the
        // other sums, three children with a Gap of 10 add 20.
        return want == Want.Flexible ? sum : sum + Gap * Math.Max(0, children.Count - 1) + Padding.Across;
    }

    internal override float GetHeight(Want want, float width)
    {
        var children = Gather();
        using var widths = Share(children, width);
        var height = 0f;
        for (var i = 0; i < children.Count; i++)
            height = MathF.Max(height, GetHeight(children[i], want, widths.Lengths[i]));
        return want == Want.Flexible ? height : height + Padding.Along;
    }

    internal override void Arrange(Box box)
    {
        var children = Gather();
        using var widths = Share(children, box.Width);
        var room = box.Height - Padding.Along;
        var x = Padding.Start + Begin(AlignX, box.Width - Padding.Across, widths.Sum + Gap * Math.Max(0, children.Count - 1));
        for (var i = 0; i < children.Count; i++)
        {
            var width = widths.Lengths[i];
            var height = AlignY == Align.Stretch || children[i].FlexibleHeight > 0 ? room : MathF.Min(room, children[i].GetPreferredHeight(width));
            Put(box, children[i], x, Padding.Top + Begin(AlignY, room, height), width, height);
            x += width + Gap;
        }
    }

    private Shares Share(List<Box> children, float width)
    {
        var widths = new Shares(children.Count);
        for (var i = 0; i < children.Count; i++)
        {
            widths.Lengths[i] = children[i].PreferredWidth;
            widths.Flexible[i] = children[i].FlexibleWidth;
        }
        var room = width - Padding.Across - Gap * Math.Max(0, children.Count - 1);
        // What they can live with takes long to find out for texts, so only who must give way is asked.
        for (var i = 0; i < children.Count && widths.Sum > room; i++)
            widths.Least[i] = children[i].LeastWidth;
        // This must be the same room as in the loop above: when the sum fits, Least still holds
        // leftovers of the rented array, and Fit reads it only when the sum is larger.
        widths.Fit(room, AlignX == Align.Stretch);
        return widths;
    }
}
