using System.Globalization;
using SkiaSharp;
using Velmora.Screens.Kit;

namespace DODezade.UIComponents.Windows.Statistics;

/// <summary>What the pies of the statistics have in common.</summary>
public static class StatisticShares
{
    /// <summary>A whole number; 0 of nothing at all.</summary>
    public static int CalculatePercentage(int value, int divider) =>
        divider == 0 ? 0 : (int)MathF.Round((float)value / divider * 100, MidpointRounding.AwayFromZero);

    /// <summary>The server's number, or -1 for whoever has no place.</summary>
    public static int PlaceOrNone(int? place) => place ?? -1;

    public static string Number(int number) => number.ToString("n0", CultureInfo.CurrentCulture);

    /// <param name="parts">The key of its name, what it amounts to, and its picture if it has one.</param>
    public static ObservableList<PieSlice> Slices(
        IReadOnlyList<int> percentages, IReadOnlyList<int> colorIndices, IReadOnlyList<SKColor> colors, params (string Key, int Amount, string Picture)[] parts) =>
    [
        .. parts.Select((part, i) => new PieSlice(
            Translate.DoTranslate(part.Key), percentages[i], colors[colorIndices[i]], Number(part.Amount), percentages[i], part.Picture)),
    ];
}
