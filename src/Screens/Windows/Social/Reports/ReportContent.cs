using System.Globalization;
using DODezade.Scripts.DataManagementHelpers;
using Velmora.Screens.Texts;

namespace Velmora.Screens.Social.Reports;

/// <summary>A report in the parts that all kinds are put together from.</summary>
public sealed class ReportContent : ObservableModel
{
    /// <summary>In a few words, how it ended.</summary>
    [ObservableValue] public string verdict { get; set => Set(ref field, value); } = "";

    [ObservableValue] public ReportGroundKind ground { get; set => Set(ref field, value); }

    [ObservableValue] public string symbol { get; set => Set(ref field, value); } = "";

    /// <summary>Loot, delivery, or what scouts have seen.</summary>
    [ObservableValue] public ResourceAmounts? goods { get; set => Set(ref field, value); }

    [ObservableValue] public string goodsCaption { get; set => Set(ref field, value); } = "";

    /// <summary>Beside the goods.</summary>
    [ObservableValue] public string goodsLimit { get; set => Set(ref field, value); } = "";

    /// <summary>On top of the loot, if there was any.</summary>
    [ObservableValue] public ResourceAmounts? extraGoods { get; set => Set(ref field, value); }

    /// <summary>What a battle cost each side.</summary>
    [ObservableValue] public ObservableList<ReportFact> losses { get; } = [];

    [ObservableValue] public ObservableList<ReportSide> sides { get; } = [];

    [ObservableValue] public ObservableList<ReportFact> facts { get; } = [];

    [ObservableValue] public ObservableList<ReportComparison> comparisons { get; } = [];
}

/// <summary>A sentence with its sign. One about a place leads there.</summary>
public sealed class ReportFact(string icon, string text, int cellId = 0, bool isThing = false) : ObservableModel
{
    private const int Inventory = 2;

    [ObservableValue] public string icon { get; } = icon;

    [ObservableValue] public string text { get; } = text;

    /// <summary>To the place on the map, or to the thing that the hero has found.</summary>
    [ObservableValue] public bool leadsOn => cellId > 0 || isThing;

    [UICallable]
    public void Open()
    {
        if (cellId > 0)
            MapPlace.Open(cellId);
        else if (isThing)
            Opener.ShowWindowAndTab(DetailWindows.HeroWindow, Inventory);
    }
}

/// <summary>The same figure of both sides. What the reader is not to know is missing.</summary>
public sealed class ReportComparison(string title, int? attacker, int? defender) : ObservableModel
{
    [ObservableValue] public string title { get; } = title;

    [ObservableValue] public string attacker { get; } = Write(attacker);

    [ObservableValue] public string defender { get; } = Write(defender);

    private static string Write(int? figure) => figure?.ToString("N0", CultureInfo.CurrentCulture) ?? "?";
}
