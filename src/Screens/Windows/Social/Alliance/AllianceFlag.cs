/*
 * Turns the banner of an alliance into the path of a sign and three colours. Setting banner runs
 * Show, which derives all four together. The first values are the same as those for a null banner.
 */
using SkiaSharp;

namespace Velmora.Screens.Social.Alliances;

/// <summary>What hangs from an alliance's pole: its colours and its sign. Without a banner of its own it hangs a plain one.</summary>
public sealed class AllianceFlag : InjectableViewModel
{
    /// <summary>
    /// The symbol number of a banner picks from here by position, so another order or length
    /// changes the signs of existing banners.
    /// </summary>
    private static readonly string[] Signs =
        ["tower-flag", "pine-tree", "wolf-head", "stag-head", "oak", "eagle-emblem", "sun", "anchor", "wheat", "boar", "raven", "horse-head"];

    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public AllianceBanner? banner { get; set { SetObject(ref field, value); Show(); } }

    [ObservableValue] public string sign { get; private set => Set(ref field, value); } = "symbols/" + Signs[0];

    [ObservableValue] public SKColor cloth { get; private set => Set(ref field, value); } = FlagCloth.Plain;

    [ObservableValue] public SKColor edge { get; private set => Set(ref field, value); } = FlagCloth.PlainEdge;

    [ObservableValue] public SKColor signColor { get; private set => Set(ref field, value); } = FlagCloth.PlainEdge;

    private void Show()
    {
        // Any number finds a sign by its remainder: with twelve signs 14 gives 2, the wolf's head,
        // and -1 gives 1, the pine tree. No banner counts as 0.
        sign = "symbols/" + Signs[Math.Abs(banner?.frontSymbol ?? 0) % Signs.Length];
        (cloth, edge, signColor) = banner is null
            ? (FlagCloth.Plain, FlagCloth.PlainEdge, FlagCloth.PlainEdge)
            : (banner.stagePrimaryColor, banner.stageBorderColor, banner.stageFrontSymbolColor);
    }
}
