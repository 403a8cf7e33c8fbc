/*
 * Registers the game's text filters and its source of pictures for texts, once per run of the
 * process state. Add may be called repeatedly: areAdded lets only the first call through, until a
 * reset of ProcessState clears it.
 */
using DODezade.RADadedudevExtensions.NumberFilter;
using DODezade.RADadedudevExtensions.TextFilters;
using DODezade.Scripts.RADadedudevExtensions.TextFilters;
using Velmora.Framework;

namespace Velmora.Screens.Texts;

/// <summary>What the game adds to texts: filters for its own things, and the pictures that stand between words.</summary>
public static class GameTextFilters
{
    private static bool areAdded;

    /// <summary>
    /// Runs before the first Add, so the reset is hooked up by the time the flag can be set.
    /// Without it, Add would do nothing after a reset.
    /// </summary>
    static GameTextFilters() => ProcessState.OnReset(static () => areAdded = false);

    public static void Add()
    {
        if (areAdded)
            return;
        areAdded = true;
        TextFilterKinds.Add(
            new TextFilterBold(), new TextFilterMaxShowableValue(), new TextFilterSprite(), new TextFilterColor(), new TextFilterTimeCountUp(),
            new TextFilterWhen(), new TextFilterRelativeDate(), new TextFilterTextLength(), new TextFilterDecimalMark(), new TextFilterCoordinateFilter(),
            new TextFilterPlayerLink(), new TextFilterAllianceLink(), new TextFilterVillageLink(), new TextFilterMapCellLink(), new TextFilterCoordinates(),
            new TextFilterVillageNameCoordinates(), new TextFilterReportLink(), new TextFilterExternalLink(),
            new TextFilterInlinedLinks(), new TextFilterBBCodes());
        Picture.AddSource(TextPictures.Find);
    }
}
