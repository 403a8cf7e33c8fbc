/*
 * Ties each window id to the view it is made from and to the frame it gets. The view name is
 * worked out from the enum member's own name, so renaming a member changes which view is looked
 * for. The blueprint table is built from All through ViewNameOf, while FrameOf is a separate table
 * kept by hand.
 */
using Velmora.Framework;

namespace Velmora.Screens.Shell;

/// <summary>The view of every window: the file that is called like its id.</summary>
public sealed class DetailWindowToBlueprint
{
    /// <summary>Numbers that stay taken, though no window of this client has them.</summary>
    private static readonly DetailWindows[] Unused = [DetailWindows.DailyQuestRewardOverviewPopup, DetailWindows.WebViewPopup, DetailWindows.PieChartExample];

    /// <summary>
    /// Must stand below Unused: static initialisers run in the order of the text, and Except throws
    /// on null. Except also yields each value once, so two names for one number cannot give
    /// ToDictionary the same key twice.
    /// </summary>
    public static IEnumerable<DetailWindows> All { get; } = Enum.GetValues<DetailWindows>().Except(Unused);

    /// <summary>
    /// An id whose view is not in the library is left out without an error, so a lookup has to
    /// reckon with a missing key.
    /// </summary>
    public IReadOnlyDictionary<DetailWindows, ViewBlueprint> windowsBlueprints { get; init; } =
        All.Where(static window => ViewLibrary.Contains(ViewNameOf(window))).ToDictionary(static window => window, static window => new ViewBlueprint(ViewNameOf(window)));

    /// <summary>AcceptTOSPopup is accept-tos-popup.</summary>
    public static string ViewNameOf(DetailWindows window)
    {
        var name = window.ToString();
        return string.Concat(name.Select((letter, i) => i > 0 && StartsWord(name, i) ? $"-{char.ToLowerInvariant(letter)}" : char.ToLowerInvariant(letter).ToString()));
    }

    /// <summary>
    /// An id that is not listed becomes a Popup, so a new window of another frame has to be entered
    /// here.
    /// </summary>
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

    /// <summary>
    /// A capital starts a word after anything that is no capital, or as the last of a run when a
    /// small letter follows. In AcceptTOSPopup that holds for T (after t) and P (before o), but not
    /// for O and S. Needs i &gt; 0, which the caller checks first.
    /// </summary>
    private static bool StartsWord(string name, int i) =>
        char.IsUpper(name[i]) && (!char.IsUpper(name[i - 1]) || (i + 1 < name.Length && char.IsLower(name[i + 1])));
}
