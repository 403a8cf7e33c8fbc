using System.Globalization;
using SkiaSharp;

namespace Velmora.Screens.Kit;

public enum SealKind
{
    /// <summary>Heads, quests, building works.</summary>
    Clay,

    /// <summary>Scouting, game, alliance.</summary>
    Ink,

    /// <summary>Hero, rewards, bonuses.</summary>
    Gold,

    /// <summary>Defence, support.</summary>
    Sea,

    /// <summary>Fields, growth, done.</summary>
    Leaf,

    /// <summary>Attacks.</summary>
    Blood,

    /// <summary>Trade, loot, return.</summary>
    Sand,

    /// <summary>Locked, none there.</summary>
    Grey,
}

/// <summary>A clay disk with a silhouette: an idea or an action. Things that exist in the world are shown as pictures instead.</summary>
public sealed class Seal : Graphic
{
    private static readonly (PanelLook Disk, SKColor Silhouette)[] Kinds =
    [
        Make(0xFFF0A076, 0xFFCB5B33, 0xFF7E2F14, 0xFF2A150C),
        Make(0xFF566A8B, 0xFF2C3B54, 0xFF101825, 0xFFFFF1D6),
        Make(0xFFFFE08A, 0xFFEFA92C, 0xFF8A5610, 0xFF3A2305),
        Make(0xFF8CC3D6, 0xFF4589A6, 0xFF1E4F66, 0xFF0E2733),
        Make(0xFFB5CF86, 0xFF7A9E4A, 0xFF43602A, 0xFF1D2B10),
        Make(0xFFE98A7C, 0xFFC0402F, 0xFF701A12, 0xFF2C0A06),
        Make(0xFFF6E6C4, 0xFFDDBE85, 0xFF8F713D, 0xFF33240E),
        Make(0xFFDDD6C9, 0xFFB7AD9C, 0xFF867B69, 0xFF4F473B),
    ];

    [Stored] public SealKind Kind { get; set => Set(ref field, value); }

    /// <summary>The name of a symbol: "anvil". A name with a folder is any picture, cut by the disk if it is no flat sign.</summary>
    [Stored] public string Symbol { get; set => Set(ref field, value ?? ""); } = "";

    /// <summary>A type of building in place of a symbol.</summary>
    [Stored]
    public int Building
    {
        get;
        set
        {
            field = value;
            if (value != 0)
                Symbol = BuildingSymbols.Of(value)["symbols/".Length..];
        }
    }

    /// <summary>At its lower right; 0 for none.</summary>
    [Stored] public int Level { get; set => Set(ref field, value); }

    /// <summary>The result of what it stands for: a small disk with a tick, a minus or a cross.</summary>
    [Stored] public Result Result { get; set => Set(ref field, value); }

    /// <summary>New things behind it, as <see cref="Kit.Badge"/> shows them.</summary>
    [Stored] public int Badge { get; set => Set(ref field, value); }

    /// <summary>A picture that isn't available now: without colours, half faded.</summary>
    [Stored] public bool IsOff { get; set => Set(ref field, value); }

    internal bool IsLit { get; set => Set(ref field, value); }

    public float Size
    {
        get => Box.Width;
        set => Box.Size = new(value);
    }

    protected override float Overhang => 14;

    internal static SKColor BodyOf(SealKind kind) => Kinds[(int)kind].Disk.FillBelow!.Value;

    /// <summary>The disk alone, for whoever draws a seal by hand.</summary>
    internal static void DrawDisk(SKCanvas canvas, SKRect area, SealKind kind) =>
        (Kinds[(int)kind].Disk with { Radius = area.Height / 2 }).Draw(canvas, area);

    protected override void OnAdding()
    {
        base.OnAdding();
        Size = 50;
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        DrawDisk(canvas, area, Kind);
        if (IsLit)
        {
            using var light = new SKPaint { Color = SKColors.White.WithAlpha(36), IsAntialias = true };
            canvas.DrawCircle(area.MidX, area.MidY, area.Width / 2 - 1, light);
        }

        if (Symbol.Length > 0)
            DrawSymbol(canvas, area);
        if (Level > 0)
            LevelBadge.Draw(canvas, new(area.Right + 8, area.Bottom - 9), Level.ToString(CultureInfo.CurrentCulture));
        if (Result != Result.None)
            Signs.DrawResult(canvas, new(area.Right - 6, area.Bottom - 6), Result);
        Kit.Badge.Draw(canvas, new(area.Right - 6, area.Top + 6), Badge);
    }

    private void DrawSymbol(SKCanvas canvas, SKRect area)
    {
        var picture = Picture.Get(Symbol.Contains('/') ? Symbol : "symbols/" + Symbol);
        var isPicture = !picture.IsTinted;
        // A flat sign reaches into its corners: like a silhouette it lies on the disk, so nothing of it is cut.
        var isWhole = !isPicture || Symbol.StartsWith("signs/", StringComparison.Ordinal);
        var inner = SKRect.Inflate(area, -area.Width * (isWhole ? 0.19f : 0.04f), -area.Height * (isWhole ? 0.19f : 0.04f));
        if (isWhole)
        {
            picture.Draw(canvas, inner, isPicture ? SKColors.White : Kinds[(int)Kind].Silhouette);
            return;
        }

        using var disk = new SKRoundRect(inner, inner.Width / 2);
        canvas.Save();
        canvas.ClipRoundRect(disk, antialias: true);
        if (IsOff)
            canvas.SaveLayer(inner, Signs.Faded);
        picture.Draw(canvas, picture.Size.Height > picture.Size.Width ? FaceIn(inner, picture.Size) : inner, SKColors.White);
        if (IsOff)
            canvas.Restore();
        canvas.Restore();
    }

    // A portrait is higher than wide, with the face in its upper half.
    private static SKRect FaceIn(SKRect disk, SKSize size)
    {
        var width = disk.Width * 1.35f;
        return SKRect.Create(disk.MidX - width * 0.54f, disk.Top - disk.Height * 0.26f, width, width * size.Height / size.Width);
    }

    private static (PanelLook Disk, SKColor Silhouette) Make(uint light, uint body, uint border, uint silhouette) => (new()
    {
        Fill = new(light),
        FillBelow = new(body),
        IsRadial = true,
        Border = new(border),
        BorderWidth = 2,
        LipHeight = 2,
        Lip = new SKColor(border).Mix(new(0xFF503719), 0.4f).WithAlpha(150),
        Light = SKColors.White.WithAlpha(71),
        LightWidth = 2,
    }, new(silhouette));
}

internal static class SealKinds
{
    /// <summary>The colour that stands for it.</summary>
    public static SKColor Body(this SealKind kind) => Seal.BodyOf(kind);
}
