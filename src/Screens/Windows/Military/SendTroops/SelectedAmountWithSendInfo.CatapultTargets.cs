/*
 * Keeps a short list of building kinds as comma-separated text in the preferences, read when a
 * wave is created and again before each addition.
 */
using System.Globalization;

namespace DODezade.UIComponents.Windows.RallyPoint;

// What catapults aimed at lately is remembered on the device.
public partial class SelectedAmountWithSendInfo
{
    private const string RecentTargetsSaveKey = "RecentCatapultTargets";
    private const int MaximumSavedRecentTargets = 4;

    /// <summary>Kinds of buildings, the oldest first.</summary>
    public List<int> RecentCatapultTargets { get; private set; } = Read(Preferences.Plain.GetText(RecentTargetsSaveKey));

    public void RecreateCatapultTargetList() => FillRecentCatapultTargets(Preferences.Plain.GetText(RecentTargetsSaveKey));

    public void FillRecentCatapultTargets(string? serializedString) => RecentCatapultTargets = Read(serializedString);

    public void AddRecentCatapultTargets()
    {
        AddRecentCatapultTarget(selectedKata);
        AddRecentCatapultTarget(selectedKata2);
    }

    public void AddRecentCatapultTarget(int buildingId)
    {
        // Each wave has its own copy of the list, so it is read anew; otherwise this wave would
        // overwrite what another has just saved.
        RecreateCatapultTargetList();
        // A kind already in the list keeps its place and doesn't become the newest.
        if (buildingId is < 1 or >= CatapultTargetsDropdown.RandomBuildingsIndex || RecentCatapultTargets.Contains(buildingId))
            return;
        RecentCatapultTargets.Add(buildingId);
        // With 4 saved, a fifth pushes out the one at the front.
        RecentCatapultTargets.RemoveRange(0, Math.Max(0, RecentCatapultTargets.Count - MaximumSavedRecentTargets));
        Preferences.Plain.SetText(RecentTargetsSaveKey, string.Join(',', RecentCatapultTargets.Select(static id => id.ToString(CultureInfo.InvariantCulture))));
    }

    /// <summary>
    /// Pieces that are no positive number are dropped, so missing text gives an empty list.
    /// </summary>
    private static List<int> Read(string? text) => [.. (text ?? "").Split(',')
        .Select(static piece => int.TryParse(piece, CultureInfo.InvariantCulture, out var id) ? id : 0).Where(static id => id > 0)];
}
