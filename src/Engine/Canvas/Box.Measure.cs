/*
 * Works out a box's least, preferred and flexible size on demand and keeps each result until
 * ForgetMeasures drops it. Every measure tries LayoutElement wishes, then a fixed size, then
 * ContentWidth or ContentHeight, which ask an enabled Layout or else take the largest need among
 * components and filling children. Children are asked through the same members, so a question runs
 * down the tree and fills their kept values too.
 */
using SkiaSharp;

namespace Velmora.Engine;

// How large a box would like to be: first its layout elements say, then its own fixed size, then its content.
// Widths come first, heights for a known width, because texts wrap.
public sealed partial class Box
{
    private const float Unknown = -1;

    private bool isMeasured;
    private float leastWidth = Unknown;
    private float preferredWidth = Unknown;
    private float flexibleWidth = Unknown;
    private float heightsFor = Unknown;
    private float leastHeight = Unknown;
    private float preferredHeight = Unknown;
    private float flexibleHeight = Unknown;

    /// <summary>What a layout must not go below.</summary>
    public float LeastWidth => Remember(ref leastWidth) ??
        (leastWidth = Wish(LayoutElement.Kind.LeastWidth) ?? FixedWidth ?? ContentWidth(Want.Least));

    /// <summary>
    /// The cap goes on first and the least last, so the least wins: with least 50, greatest 40 and
    /// preferred 80, the cap gives 40 and the result is 50.
    /// </summary>
    public float PreferredWidth => Remember(ref preferredWidth) ?? (preferredWidth = MathF.Max(Wish(LayoutElement.Kind.LeastWidth) ?? 0, Cap(LayoutElement.Kind.GreatestWidth,
        Wish(LayoutElement.Kind.PreferredWidth) ?? FixedWidth ?? ContentWidth(Want.Preferred))));

    /// <summary>Its share of the room that nobody needs.</summary>
    public float FlexibleWidth => Remember(ref flexibleWidth) ??
        (flexibleWidth = Wish(LayoutElement.Kind.FlexibleWidth) ?? (FixedWidth is null ? ContentWidth(Want.Flexible) : 0));

    public float GetLeastHeight(float width) => Remember(ref leastHeight, width) ??
        (leastHeight = Wish(LayoutElement.Kind.LeastHeight) ?? FixedHeight ?? ContentHeight(Want.Least, width));

    public float GetPreferredHeight(float width) => Remember(ref preferredHeight, width) ??
        (preferredHeight = MathF.Max(Wish(LayoutElement.Kind.LeastHeight) ?? 0, Cap(LayoutElement.Kind.GreatestHeight,
            Wish(LayoutElement.Kind.PreferredHeight) ?? FixedHeight ?? ContentHeight(Want.Preferred, width))));

    /// <summary>
    /// This share is kept without regard to a width, so heightsFor stays untouched and 0 is passed
    /// on.
    /// </summary>
    public float FlexibleHeight => Remember(ref flexibleHeight) ??
        (flexibleHeight = Wish(LayoutElement.Kind.FlexibleHeight) ?? (FixedHeight is null ? ContentHeight(Want.Flexible, 0) : 0));

    /// <summary>
    /// Only where the anchors meet is sizeDelta the whole width. With anchors apart the width
    /// depends on the parent, so null sends the question on to the content.
    /// </summary>
    private float? FixedWidth => !FitWidth && anchorMin.X == anchorMax.X ? sizeDelta.X : null;

    private float? FixedHeight => !FitHeight && anchorMin.Y == anchorMax.Y ? sizeDelta.Y : null;

    /// <summary>
    /// Must also clear heightsFor along with the heights, since they are valid only together.
    /// </summary>
    internal void ForgetMeasures()
    {
        isMeasured = false;
        leastWidth = preferredWidth = flexibleWidth = flexibleHeight = Unknown;
        heightsFor = leastHeight = preferredHeight = Unknown;
    }

    /// <summary>
    /// Null for a negative value makes the caller's ?? compute and store the measure; 0 counts as
    /// known.
    /// </summary>
    private float? Remember(ref float known)
    {
        isMeasured = true;
        return known >= 0 ? known : null;
    }

    private float? Remember(ref float known, float width)
    {
        // Both heights belong to one width. Asking for 200 and then 300 drops the least and the
        // preferred height, even if only one is wanted.
        if (heightsFor != width)
        {
            heightsFor = width;
            leastHeight = preferredHeight = Unknown;
        }
        return Remember(ref known);
    }

    private float? Wish(LayoutElement.Kind kind) => LayoutElement.Wish(Node, kind);

    private float Cap(LayoutElement.Kind kind, float value) => Wish(kind) is { } greatest ? MathF.Min(greatest, value) : value;

    private float ContentWidth(Want want)
    {
        // An enabled layout answers alone; the node's own sized components and its children's
        // anchors then don't count.
        if (Node.Get<Layout>() is { Enabled: true } layout)
            return layout.GetWidth(want);
        var width = 0f;
        foreach (var component in Node.ComponentList)
        {
            // Limit 0 asks how narrow the content can get, infinity how wide it is unwrapped.
            // Components that are no Behaviour can't be disabled and always count.
            if (want != Want.Flexible && component is ISized sized and not Behaviour { Enabled: false })
                width = MathF.Max(width, Ask(sized, want == Want.Least ? 0 : float.PositiveInfinity).Width);
        }
        // Without a layout its children lie on top of each other, each at its own distance from the edges.
        foreach (var child in Node.ChildList)
        {
            // A child whose anchors meet has no influence on this width. For a stretched one the
            // margins are added back: preferred 100 with sizeDelta -20 asks for 120.
            if (IsFilledBy(child) is { } box && box.anchorMin.X != box.anchorMax.X)
            {
                width = MathF.Max(width, want switch
                {
                    Want.Least => box.LeastWidth - box.sizeDelta.X,
                    Want.Preferred => box.PreferredWidth - box.sizeDelta.X,
                    _ => box.FlexibleWidth,
                });
            }
        }
        return width;
    }

    private float ContentHeight(Want want, float width)
    {
        if (Node.Get<Layout>() is { Enabled: true } layout)
            return layout.GetHeight(want, width);
        var height = 0f;
        foreach (var component in Node.ComponentList)
        {
            if (want != Want.Flexible && component is ISized sized and not Behaviour { Enabled: false })
                height = MathF.Max(height, Ask(sized, width).Height);
        }
        foreach (var child in Node.ChildList)
        {
            if (IsFilledBy(child) is { } box && box.anchorMin.Y != box.anchorMax.Y)
            {
                // The width the child will have at this width of the parent, needed before its
                // texts can wrap: anchors 0 to 1, width 200 and sizeDelta -20 give 180.
                var room = (box.anchorMax.X - box.anchorMin.X) * width + box.sizeDelta.X;
                height = MathF.Max(height, want switch
                {
                    Want.Least => box.GetLeastHeight(room) - box.sizeDelta.Y,
                    Want.Preferred => box.GetPreferredHeight(room) - box.sizeDelta.Y,
                    _ => box.FlexibleHeight,
                });
            }
        }
        return height;
    }

    private static SKSize Ask(ISized content, float widthLimit)
    {
        try
        {
            return content.Measure(widthLimit);
        }
        catch (Exception exception)
        {
            // The others still find their places.
            Log.Exception(exception, content);
            // An empty size can't raise the maximum, so content that fails to measure counts as
            // nothing.
            return default;
        }
    }

    /// <summary>
    /// Checks only that the child takes part and has a box; whether its anchors lie apart is tested
    /// by the callers, per axis.
    /// </summary>
    private static Box? IsFilledBy(Node child) => child.ActiveSelf && !LayoutElement.IsIgnored(child) ? child.Get<Box>() : null;
}

internal enum Want
{
    /// <summary>
    /// Least and Preferred are lengths. Flexible is a share, so paddings, gaps and sizeDelta are
    /// never added to it.
    /// </summary>
    Least,
    Preferred,
    Flexible,
}
