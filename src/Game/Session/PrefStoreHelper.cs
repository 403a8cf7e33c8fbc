using System.Globalization;

namespace DODezade.Utilities;

/// <summary>Lists of numbers among the preferences.</summary>
public static class PrefStoreHelper
{
    private const string PrefStoreSeparator = ",";

    /// <summary>In their order, with what another program has added; whatever is no number is passed over.</summary>
    public static int[] GetInts(string prefStoreKey) =>
    [
        .. Preferences.Plain.GetLatestText(prefStoreKey).Split(PrefStoreSeparator)
            .Select(static piece => int.TryParse(piece, CultureInfo.InvariantCulture, out var number) ? number : (int?)null)
            .OfType<int>(),
    ];

    public static void SetInts(string prefStoreKey, int[] ids) => Preferences.Plain.SetText(
        prefStoreKey, string.Join(PrefStoreSeparator, ids.Select(static id => id.ToString(CultureInfo.InvariantCulture))));
}
