using Velmora.Framework;

namespace Velmora.Screens.Shell;

/// <summary>
/// The view of every window. A window is built as soon as there is a view file called like its id; until then it shows its
/// name in the frame that it will have, so that every button leads somewhere.
/// </summary>
public sealed class DetailWindowToBlueprint
{
    public IReadOnlyDictionary<DetailWindows, ViewBlueprint> windowsBlueprints { get; init; } =
        Enum.GetValues<DetailWindows>().ToDictionary(static window => window, static window => new ViewBlueprint(IsBuilt(window) ? ViewNameOf(window) : UnbuiltViewOf(window)));

    public static bool IsBuilt(DetailWindows window) => ViewLibrary.Contains(ViewNameOf(window));

    /// <summary>AcceptTOSPopup is accept-tos-popup.</summary>
    public static string ViewNameOf(DetailWindows window)
    {
        var name = window.ToString();
        return string.Concat(name.Select((letter, i) => i > 0 && StartsWord(name, i) ? $"-{char.ToLowerInvariant(letter)}" : char.ToLowerInvariant(letter).ToString()));
    }

    public static WindowFrame FrameOf(DetailWindows window) => window switch
    {
        DetailWindows.Default or DetailWindows.Resources or DetailWindows.Smithy or DetailWindows.Barracks or DetailWindows.Academy
            or DetailWindows.TownHall or DetailWindows.Residence or DetailWindows.Treasury or DetailWindows.Brewery or DetailWindows.Trapper
            or DetailWindows.HeroMansion or DetailWindows.WonderOfTheWorld or DetailWindows.Waterworks or DetailWindows.Hospital
            or DetailWindows.MultiBuilding => WindowFrame.PictureWindow,
        DetailWindows.RallyPoint or DetailWindows.Marketplace or DetailWindows.Embassy or DetailWindows.ResourceOverview
            or DetailWindows.Statistics or DetailWindows.NewBuildingConstruction or DetailWindows.Settings or DetailWindows.PlayerDetailsPopup
            or DetailWindows.HeroWindow or DetailWindows.GoldShop or DetailWindows.AllianceInfo or DetailWindows.OtherAlliancePopup
            or DetailWindows.ReportsWindow or DetailWindows.ReportDetail or DetailWindows.PlayerTasks or DetailWindows.VillageOverview
            or DetailWindows.DailyQuests or DetailWindows.Messages or DetailWindows.MessageFullView or DetailWindows.NewMessage
            or DetailWindows.CombatSimulator => WindowFrame.Window,
        DetailWindows.MapCellInfo or DetailWindows.MapPositionPopup or DetailWindows.BuildingActivitiesPopup
            or DetailWindows.TroopInformationPopup or DetailWindows.ConstructionQueuePopup => WindowFrame.Sheet,
        _ => WindowFrame.Popup,
    };

    private static string UnbuiltViewOf(DetailWindows window) => FrameOf(window) switch
    {
        WindowFrame.Window => "unbuilt-window",
        WindowFrame.PictureWindow => "unbuilt-picture-window",
        WindowFrame.Sheet => "unbuilt-sheet",
        _ => "unbuilt-popup",
    };

    private static bool StartsWord(string name, int i) =>
        char.IsUpper(name[i]) && (!char.IsUpper(name[i - 1]) || (i + 1 < name.Length && char.IsLower(name[i + 1])));
}
