using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>The colours of the interface, named after what they are for.</summary>
public static class Palette
{
    public static readonly SKColor Text = new(0xFF2A211B);
    public static readonly SKColor SecondText = new(0xFF67584A);
    public static readonly SKColor OffText = new(0xFF85745F);
    public static readonly SKColor TextOnInk = new(0xFFFFF6E3);
    public static readonly SKColor SecondTextOnInk = new(0xFFC9CFDA);
    public static readonly SKColor WarningOnInk = new(0xFFFFB4A6);

    public static readonly SKColor InkTop = new(0xFF33435D);
    public static readonly SKColor Ink = new(0xFF1E293B);
    public static readonly SKColor InkRecess = new(0xFF121B29);
    public static readonly SKColor InkOutline = new(0xFF101825);
    public static readonly SKColor InkTab = new(0xFF2A384E);

    public static readonly SKColor Page = new(0xFFF5ECDA);
    public static readonly SKColor CardTop = new(0xFFFFFEFA);
    public static readonly SKColor Card = new(0xFFFCF6E8);
    public static readonly SKColor Recess = new(0xFFEADDC3);
    public static readonly SKColor Line = new(0xFFD8C6A3);
    public static readonly SKColor StrongLine = new(0xFFBDA57B);
    public static readonly SKColor CardLip = new(0xFFD9C8A6);
    public static readonly SKColor Track = new(0xFFDCCBA9);

    public static readonly SKColor Clay = new(0xFFCB5B33);
    public static readonly SKColor ClayOnInk = new(0xFFD9683E);
    public static readonly SKColor Focus = new(0xFFFFC93C);
    public static readonly SKColor PriceGround = new(0xFF4A2E07);
    public static readonly SKColor PriceText = new(0xFFFFE9AE);
}
