/*
 * Builds the list of an open dropdown and keeps it beside its field. Open puts a cover over the
 * whole screen and in it a ground, a scroll view and a row for each option, and returns the cover,
 * which the field keeps and later destroys. Every frame Follow moves the list to where the field
 * is now. Rows, cancel and presses beside the list all close it by setting IsOpen on the field,
 * never by destroying it here.
 */
using System.Numerics;
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>The open list of a dropdown. The arrows go through it; a press anywhere else closes it.</summary>
internal sealed class DropdownList : Graphic, IPointerDown, ICancel
{
    /// <summary>
    /// DropdownRow sets the same 52 as its own height. Change both together, or the list's height
    /// no longer fits its rows.
    /// </summary>
    private const float RowHeight = 52;
    private const float Border = 2.5f;

    private Dropdown owner = null!;
    private Box list = null!;
    /// <summary>
    /// Worked out once on opening: three options give 3 * 52 + 5 = 161, ten give 6.5 * 52 + 5 =
    /// 343.
    /// </summary>
    private float height;

    public static Node Open(Dropdown owner, int mostRows)
    {
        // The field must stand on a canvas by the time it is opened.
        var canvas = owner.Node.GetInParents<Canvas>()!.Root;
        // All over the screen, so that a press beside the list comes here.
        var cover = new Node("dropdown");
        cover.Add<LayoutElement>().Ignore = true;
        cover.Add<FocusScope>();
        cover.Add<DropdownList>().owner = owner;
        cover.SetParent(canvas.Node);

        var options = owner.Options;
        var list = new Node("list");
        list.Add<DropdownGround>();
        list.SetParent(cover);
        var self = cover.Get<DropdownList>()!;
        // Half a row more tells that the list goes on.
        var rowsShown = options.Count > mostRows ? mostRows + 0.5f : options.Count;
        (self.list, self.height) = (list.Get<Box>()!, rowsShown * RowHeight + 2 * Border);
        self.list.KeepsSides = true;
        // Placed at once and not just at the next frame, so that the list doesn't first appear
        // elsewhere.
        self.Follow();

        var scroll = new Node("scroll");
        scroll.Add<ScrollView>();
        scroll.SetParent(list);
        scroll.Get<Box>()!.Stretch(Border);
        var rows = new Node("rows");
        rows.Add<Column>();
        rows.SetParent(scroll);
        foreach (var option in options)
            AddRow(rows, owner, option, isLast: option == options[^1]);
        var rowNodes = rows.Children;
        // The focus begins at the chosen row, or at the first if none is chosen. Without any
        // options it is null.
        var chosen = rowNodes.FirstOrDefault(static row => row.Get<DropdownRow>()!.IsChosen) ?? rowNodes.FirstOrDefault();
        Focus.Set(chosen, Focus.IsByKeyboard);
        if (chosen is not null)
            scroll.Get<ScrollView>()!.Reveal(chosen.Get<Box>()!, RowHeight / 2);
        return cover;
    }

    public void OnPointerDown(PointerEvent pointer) => Close();

    public void OnCancel() => Close();

    /// <summary>
    /// The cover itself stays unseen; it is there to catch presses.
    /// </summary>
    protected override void Draw(SKCanvas canvas, SKRect area)
    {
    }

    protected override void OnFrame() => Follow();

    /// <summary>The page may scroll, or become another one, while the list is open.</summary>
    private void Follow()
    {
        // Heights grow upwards here, so Y is the field's lower edge. With that at 400 and a list
        // of 161, the list begins at 241.5, below the field. With it at 100 that would be -58.5,
        // so the list stands on the field's top instead. The border is taken off either way, so
        // that the two outlines lie on each other.
        var place = owner.Box.WorldRect;
        // Where there is no room below, it stands above.
        var bottom = place.Y - height + Border > 8 ? place.Y - height + Border : place.Top - Border;
        list.Pin(Vector2.Zero, new(place.Width, height), new(place.X, bottom));
        // A list below begins lower than the field's own edge, so this comparison tells the sides
        // apart. Both looks get the same answer, or their square corners wouldn't meet.
        list.Node.Get<DropdownGround>()!.IsAbove = owner.IsListAbove = bottom > place.Y;
    }

    private static void AddRow(Node rows, Dropdown owner, Option option, bool isLast)
    {
        var row = new Node("option");
        var choice = row.Add<DropdownRow>();
        (choice.Text, choice.IsChosen, choice.IsLast) = (option.Text, owner.NumberOf(option) == owner.Chosen, isLast);
        // The number is asked for at the press, as places may have shifted since the row was made.
        choice.Clicked += () =>
        {
            // Chosen comes before closing: a handler may move the focus, which closing then
            // respects, or change the options, and then the rebuilt list is the one that closes.
            owner.Chosen = owner.NumberOf(option);
            owner.IsOpen = false;
        };
        row.SetParent(rows);
    }

    private void Close()
    {
        // The field may be gone before its list.
        if (!IsMissing(owner))
            owner.IsOpen = false;
    }
}

/// <summary>The list is one piece with its field: its corners there are square.</summary>
internal sealed class DropdownGround : Graphic
{
    private static readonly PanelLook Look = new()
    {
        Radius = 12,
        IsOpenBelow = true,
        Fill = Palette.CardTop,
        Border = new(0xFF2B70A8),
        BorderWidth = 2.5f,
        Shadow = new(0, 8, 16, new(0x33503719)),
    };

    public bool IsAbove { get; set => Set(ref field, value); }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        // The look is open below, which fits a list above its field. For one below, the canvas is
        // mirrored; the shadow's -8 is mirrored with it and falls downwards again.
        if (!IsAbove)
            canvas.Scale(1, -1, 0, area.MidY);
        (IsAbove ? Look : Look with { Shadow = Look.Shadow with { Y = -8 } }).Draw(canvas, area);
    }
}

/// <summary>One line of an open list.</summary>
internal sealed class DropdownRow : Control
{
    private static readonly TextFormat Format = new() { Size = 18, Weight = 600, MaxLines = 1 };

    /// <summary>
    /// This and the two flags are set before the row joins the list and don't ask for a new
    /// drawing; changed options get new rows.
    /// </summary>
    public string Text { get; set; } = "";

    public bool IsChosen { get; set; }

    public bool IsLast { get; set; }

    protected override float Overhang => 0;

    public override void OnKey(KeyEvent key)
    {
        base.OnKey(key);
        // A long list would rather scroll.
        if (key.Key is not (Key.Up or Key.Down))
            return;
        key.Used = true;
        Focus.Step(backwards: key.Key == Key.Up);
    }

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Height = 52;
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        using var paint = new SKPaint { Color = IsChosen ? Meaning.Info.Ground() : IsHovered || IsFocusShown ? new(0xFFF4ECDB) : SKColors.Empty };
        // 12 of the ground's corner less its border of 2.5 makes 9.5, so the last row follows the
        // inner curve.
        var ground = new PanelLook { Radius = IsLast ? 9.5f : 0, Fill = paint.Color };
        ground.Draw(canvas, area);
        paint.Color = new(0xFFE6D9BE);
        if (!IsLast)
            canvas.DrawRect(area.Left, area.Bottom - 1, area.Width, 1, paint);
        var color = IsChosen ? Meaning.Info.TextColor() : Palette.Text;
        // In a row 300 wide the text runs from 14 to at most 254, clear of the check centred at
        // 274.
        TextLayout.Of(Text, Format, area.Width - 60).Draw(canvas, SKRect.Inflate(area, -14, 0), color, HorizontalAlign.Start, VerticalAlign.Middle);
        if (IsChosen)
            Picture.Get("glyphs/check").Draw(canvas, Signs.Around(new(Screen.IsRightToLeft ? 26 : area.Right - 26, area.MidY), 12), color);
    }
}
