/*
 * Draws one page of a flow as a disk with a number or tick, its name and a line onwards. Its
 * position is not stored: Place, Current and IsLast are counted afresh among the siblings, so a
 * change of the choice alters steps that were not touched themselves, and Steps has them redrawn
 * through ShowAgain. The width is settled apart from the drawing, in FitText.
 */
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>One page of a flow; the line after it leads to the next one.</summary>
public sealed class Step : Choice
{
    private const float Disk = 34;
    private static readonly TextFormat Name = new() { Size = 17, Weight = 600, MaxLines = 1 };

    private static readonly PanelLook Done = new()
    {
        Radius = Disk / 2,
        Fill = new(0xFF4690CB),
        FillBelow = new(0xFF256499),
        Border = new(0xFF174468),
        BorderWidth = 1.5f,
    };

    private static readonly PanelLook Coming = new() { Radius = Disk / 2, Fill = Palette.Recess, Border = new(0xFFCBB78F), BorderWidth = 1.5f };

    [Stored]
    public string Text
    {
        get;
        set
        {
            if (Set(ref field, value ?? ""))
                FitText();
        }
    } = "";

    protected override float Overhang => 8;

    /// <summary>
    /// Hidden siblings and nodes without a Step don't count: with the second of four steps hidden,
    /// the fourth has place 2 and shows the number 3.
    /// </summary>
    private int Place => Node.Parent!.Children.Where(static child => child.ActiveSelf && child.Get<Step>() is not null).ToList().IndexOf(Node);

    /// <summary>
    /// This is -1 while none is chosen; then no step is drawn as done and none can be clicked.
    /// </summary>
    private int Current => Node.Parent!.Children.Where(static child => child.ActiveSelf && child.Get<Step>() is not null).ToList().FindIndex(static child => child.Get<Step>()!.IsChosen);

    private bool IsLast => Place == Node.Parent!.Children.Count(static child => child.ActiveSelf && child.Get<Step>() is not null) - 1;

    protected override bool CanClick => Interactable && Place < Current;

    /// <summary>Another one was chosen.</summary>
    internal void ShowAgain() => Changed();

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Height = 46;
        Node.GetOrAdd<LayoutElement>();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        FitText();
    }

    protected override void OnClick()
    {
        // Whoever calls this, the chosen step and those after it are not chosen by it: the way
        // leads back only.
        if (CanClick)
            base.OnClick();
    }

    /// <summary>The last one ends with its name, the others with the line to the next.</summary>
    private void FitText()
    {
        // Until it runs, a new text is only stored; OnEnabled fits it later.
        if (!IsRunning)
            return;
        var room = Node.Get<LayoutElement>()!;
        // Measured in the bold weight of the chosen step, so that the name has room enough when
        // its turn comes. A name 60.2 wide asks for 34 + 8 + 61 + 28 = 131: the 28 are a gap of 8
        // and a line of 20. As the last step it asks for 104.
        room.PreferredWidth = Disk + 8 + MathF.Ceiling(TextLayout.Of(Text, Name with { Weight = 700 }).Width) + (IsLast ? 1 : 28);
        room.FlexibleWidth = IsLast ? 0 : 1;
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        // From here on all is placed as if read from the left; the canvas turns disk and line
        // round.
        if (Screen.IsRightToLeft)
            canvas.Scale(-1, 1, area.MidX, 0);
        var (place, current) = (Place, Current);
        var disk = SKRect.Create(0, area.MidY - Disk / 2, Disk, Disk);
        var look = place <= current ? Done : Coming;
        if (IsFocusShown)
            look = look with { Ring = Palette.Focus, RingWidth = 3, RingDistance = 3 };
        look.Draw(canvas, disk);
        var text = TextLayout.Of(Text, place == current ? Name with { Weight = 700 } : Name, area.Width - Disk - 8);
        var end = disk.Right + 8 + text.Width;
        if (!IsLast)
        {
            using var line = new SKPaint { Color = place < current ? new(0xFF2B70A8) : Palette.Line, IsAntialias = true };
            // A name that fills its room would put the line's end before its start; the maximum
            // makes it empty instead.
            canvas.DrawRoundRect(new(end + 8, area.MidY - 2, MathF.Max(end + 8, area.Right), area.MidY + 2), 2, 2, line);
        }

        // Texts and ticks are never mirrored.
        if (Screen.IsRightToLeft)
        {
            // Mirroring twice about the same middle cancels out, so the disk has to be moved to
            // the right by hand to lie where it was painted.
            canvas.Scale(-1, 1, area.MidX, 0);
            disk = SKRect.Create(area.Right - Disk, disk.Top, Disk, Disk);
        }

        if (place < current)
            Picture.Get("glyphs/check").Draw(canvas, SKRect.Inflate(disk, -6, -6), SKColors.White);
        else
            Signs.DrawMark(canvas, disk, (place + 1).ToString(System.Globalization.CultureInfo.CurrentCulture), place == current ? SKColors.White : Palette.SecondText);
        var room = Screen.IsRightToLeft ? new SKRect(0, 0, disk.Left - 8, area.Bottom) : new(disk.Right + 8, 0, area.Right, area.Bottom);
        text.Draw(canvas, room, place == current ? Palette.Text : Palette.SecondText, HorizontalAlign.Start, VerticalAlign.Middle);
    }
}
