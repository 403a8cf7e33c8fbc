using System.Numerics;
using Velmora.Framework;

namespace Velmora.Screens.Kit;

/// <summary>Shows one tooltip at a time, above everything on the canvas of what it explains.</summary>
public static class TooltipLayer
{
    private const float EdgeDistance = 24;
    private const float ReadingTime = 3;

    private static Tooltip? shown;
    private static Component? tapped;

    /// <summary>It goes away with the next press outside it, or, unless it stays, after it could be read.</summary>
    /// <param name="isHovered">The mouse rests on it: it stays until that moves on.</param>
    /// <param name="view">A view file below the text, for what <paramref name="value"/> is.</param>
    public static void Show(Component target, string text, string title = "", string view = "", object? value = null, bool stays = false, bool isHovered = false)
    {
        Hide();
        if ((text.Length == 0 && view.Length == 0) || target.Node.GetInParents<Canvas>()?.Root is not { } canvas || target.Node.Get<Box>() is not { } box)
            return;
        var node = new Node("tooltip");
        shown = node.Add<Tooltip>();
        node.Get<LayoutElement>()!.Ignore = true;
        shown.Title = title;
        if (text.Length > 0)
            shown.Text = text;
        var place = shown.Box;
        // It follows what it points at, which is mirrored already.
        (place.AnchorMin, place.AnchorMax, place.Pivot) = (Vector2.Zero, Vector2.Zero, Vector2.Zero);
        (place.FitWidth, place.FitHeight, place.KeepsSides) = (true, true, true);
        node.SetParent(canvas.Node);
        if (view.Length > 0)
            ViewLibrary.Make(view, node).GetInChildren<TooltipContent>().FirstOrDefault()?.SetTooltipObject(value);
        var end = node.Add<TooltipEnd>();
        (end.Target, end.EndsAt) = (target, stays || isHovered ? double.PositiveInfinity : Clock.GameTime + ReadingTime + text.Length * 0.04);
        tapped = stays ? target : null;
        Place(place, box.WorldRect);
    }

    public static void Hide()
    {
        if (!EngineObject.IsMissing(shown))
            shown.Node.Destroy();
        (shown, tapped) = (null, null);
    }

    /// <summary>A tap on this opened the tooltip that is shown.</summary>
    internal static bool IsTapped(Component target) => tapped == target && !EngineObject.IsMissing(shown);

    private static void Place(Box box, Rect target)
    {
        var size = box.Size;
        var middle = target.X + target.Width / 2;
        var left = Math.Clamp(middle - size.X / 2, EdgeDistance, MathF.Max(EdgeDistance, Screen.Width - EdgeDistance - size.X));
        var isBelow = target.Top + Tooltip.TipHeight + size.Y > Screen.Height - 8;
        var tooltip = box.Node.Get<Tooltip>()!;
        (tooltip.IsBelow, tooltip.TipAt) = (isBelow, middle - left);
        box.Node.WorldPosition = new(left, isBelow ? target.Y - Tooltip.TipHeight - size.Y : target.Top + Tooltip.TipHeight, 0);
    }

    /// <summary>Takes the tooltip away in time.</summary>
    private sealed class TooltipEnd : Behaviour
    {
        private bool wasReleased;

        public double EndsAt { get; set; }

        public Component? Target { get; set; }

        protected override void OnFrame()
        {
            // The press that opened it is still going on.
            wasReleased |= !InputState.Touches.Any();
            // A window that is closed with a key takes what the mouse rests on away from under it.
            var isTargetGone = EngineObject.IsMissing(Target) || !Target.Node.Active;
            if (isTargetGone || Clock.GameTime >= EndsAt || (wasReleased && InputState.Touches.Any(touch => !Node.Get<Box>()!.WorldRect.Contains(touch.Position))))
                Hide();
        }
    }
}
