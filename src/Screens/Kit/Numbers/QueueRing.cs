namespace Velmora.Screens.Kit;

/// <summary>A ring that fills round a picture while an order runs.</summary>
public sealed class QueueRing : Ring
{
    [Stored] private Icon? icon;
    private int shown;

    public QueueRing() => (Color, TrackColor, Thickness) = (Palette.Focus, new(0xFF43546F), 5);

    /// <summary>Inside: "symbols/anvil".</summary>
    public string Icon
    {
        get => icon?.Source ?? "";
        set
        {
            this.Need(ref icon, "icon");
            icon.Node.Get<Box>()!.Pin(new(0.5f), new(26));
            (icon.Source, icon.Color) = (value, Palette.TextOnInk);
        }
    }

    /// <summary>A type of building in place of a picture.</summary>
    [Stored]
    public int Building
    {
        get;
        set
        {
            field = value;
            if (value != 0)
                Icon = BuildingSymbols.Of(value);
        }
    }

    /// <summary>In server time, seconds.</summary>
    [Stored] public int StartsAt { get; set; }

    [Stored] public int EndsAt { get; set; }

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Size = new(50);
    }

    protected override void OnFrame()
    {
        if (EndsAt == 0 || GameHelper.GetTimestamp() is var now && now == shown)
            return;
        shown = now;
        Value = Progress.ShareOf(StartsAt, EndsAt, now);
    }
}
