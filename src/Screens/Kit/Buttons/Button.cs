using DODezade.UIComponents.Windows;
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>
/// A button with a text, an icon before it, an arrow after it, and the gold that it costs at its end; what else stands in it
/// comes after those. While it is busy, a turning ring takes the icon's place.
/// </summary>
public class Button : Control
{
    private const int Depth = 3;

    [Stored] private ButtonLabel? label;
    [Stored] private Icon? icon;
    [Stored] private Text? after;
    [Stored] private Icon? arrow;
    [Stored] private Price? price;
    [Stored] private Spinner? spinner;
    [Stored] private ButtonKind kind;
    [Stored] private bool isSmall;
    [Stored] private string afterText = "";
    private float depth;
    private Tween? pressing;

    public ButtonKind Kind
    {
        get => kind;
        set
        {
            kind = value;
            if (value == ButtonKind.Main)
                Node.GetOrAdd<MainAction>();
            StateChanged();
        }
    }

    public string Text
    {
        get => label?.Text ?? "";
        set
        {
            this.Need(ref label, "text").Text = value;
            Rearrange();
        }
    }

    /// <summary>Before the text: "glyphs/plus", "symbols/anvil". Empty for none.</summary>
    public string Icon
    {
        get => icon?.Source ?? "";
        set
        {
            this.Show(ref icon, value.Length > 0, "icon");
            icon?.Source = value;
            Rearrange();
        }
    }

    /// <summary>Smaller, after the text: how long it takes.</summary>
    public string After
    {
        get => afterText;
        set
        {
            afterText = value;
            this.Show(ref after, value.Length > 0, "after");
            Rearrange();
        }
    }

    /// <summary>After the text: where it leads.</summary>
    public string Arrow
    {
        get => arrow?.Source ?? "";
        set
        {
            this.Show(ref arrow, value.Length > 0, "arrow");
            arrow?.Source = value;
            Rearrange();
        }
    }

    /// <summary>In gold; 0 is shown too, since the player must see that it is free.</summary>
    public int Price
    {
        get => price?.Amount ?? 0;
        set
        {
            this.Need(ref price, "price").Amount = value;
            Rearrange();
        }
    }

    public bool Small
    {
        get => isSmall;
        set
        {
            isSmall = value;
            Box.Height = value ? 52 : 60;
            Rearrange();
        }
    }

    /// <summary>A disk instead of a rounded square.</summary>
    [Stored] public bool Round { get; set; }

    /// <summary>At its corner, as <see cref="Kit.Badge"/> shows it: how many filters are on.</summary>
    [Stored] public int Badge { get; set => Set(ref field, value); }

    protected override float Overhang => 22;

    protected override bool SpendsGold => price is { Amount: > 0 };

    protected override OwnPlayer.PermissionMask NeededRight => SpendsGold ? OwnPlayer.PermissionMask.BuySpendGold : base.NeededRight;

    protected virtual Padding Room => isSmall ? new(17, 0, price is null ? 17 : 9, 0) : new(21, 0, 21, 0);

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Height = 60;
        var row = Node.GetOrAdd<Row>();
        (row.AlignX, row.Gap, row.Padding) = (Align.Centre, 10, Room);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Rearrange();
    }

    protected override void StateChanged()
    {
        if (IsBusy || spinner is not null)
        {
            this.Show(ref spinner, IsBusy, "busy");
            icon?.Node.SetActive(!IsBusy && icon.Source.Length > 0);
            Rearrange();
        }

        var target = IsPressed && IsHovered && Interactable && !IsBusy ? Depth : 0;
        pressing?.Kill();
        if (!IsRunning)
            Sink(target);
        else if (target != depth)
            pressing = Tween.To(() => depth, Sink, target, target > 0 ? 0.06f : 0.12f).With(Ease.Linear).For(this);
        Paint();
        Changed();
    }

    protected override void OnClick()
    {
        if (price is { Amount: > 0 and var needed } && InsufficientGoldHandler.IsTooMuch(needed))
        {
            InsufficientGoldHandler.OpenGoldShop(needed);
            return;
        }

        base.OnClick();
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        var shown = (int)MathF.Round(depth);
        area.Offset(0, shown);
        var radius = Round ? area.Height / 2 : isSmall ? 13 : 14;
        ButtonStyle.Of(kind, !Interactable).Look(radius, shown, IsHovered, IsFocusShown).Draw(canvas, area);
        Kit.Badge.Draw(canvas, new(Screen.IsRightToLeft ? 6 : area.Right - 6, area.Top + 4), Badge);
    }

    private void Sink(float value)
    {
        var (before, now) = ((int)MathF.Round(depth), (int)MathF.Round(value));
        depth = value;
        if (before == now)
            return;
        // What stands on the button goes down with it.
        Sibling<Row>().Padding = Room with { Top = now, Bottom = -now };
        Changed();
    }

    private void Rearrange()
    {
        Parts.Order(spinner, icon, label, after, arrow, price);
        icon?.Size = Round || (label is null && Box.SizeDelta.Y >= 58) ? 28 : isSmall ? 24 : IsGlyph(icon) ? 25 : 28;
        arrow?.Size = isSmall ? 24 : 26;
        label?.Set(isSmall ? 17 : 19);
        // A number has no direction of its own that would put the point between it and the text.
        after?.Text = Screen.IsRightToLeft ? afterText + " ·" : "· " + afterText;
        after?.Format = new() { Size = 17, Weight = 600, MaxLines = 1 };
        price?.Box.Height = isSmall ? 30 : 34;
        Sibling<Row>().Padding = Room;
        Paint();
    }

    private static bool IsGlyph(Icon icon) => icon.Source.StartsWith("glyphs/", StringComparison.Ordinal);

    private void Paint()
    {
        var style = ButtonStyle.Of(kind, !Interactable);
        icon?.Color = style.IconColor(icon.Source);
        arrow?.Color = style.Text;
        spinner?.Color = style.Text;
        after?.Color = style.Text;
        after?.ShadowColor = style.TextShadow;
        price?.IsOff = !Interactable;
        label?.Color = style.Text;
        label?.ShadowColor = style.TextShadow;
    }
}
