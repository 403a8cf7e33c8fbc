using System.Globalization;
using DODezade.Scripts.DataManagementHelpers;
using DODezade.Utilities;
using Velmora.Screens.Texts;

namespace Velmora.Screens.Social.Reports;

/// <summary>A report in the parts that all kinds are put together from.</summary>
public sealed class ReportContent : ObservableModel
{
    /// <summary>In a few words, how it ended.</summary>
    [ObservableValue] public string verdict { get; set => Set(ref field, value); } = "";

    [ObservableValue] public ReportGroundKind ground { get; set => Set(ref field, value); }

    [ObservableValue] public string symbol { get; set => Set(ref field, value); } = "";

    /// <summary>What a hero tells of the place where they were.</summary>
    [ObservableValue] public string story { get; set => Set(ref field, value); } = "";

    [ObservableValue] public string storyPlace { get; set => Set(ref field, value); } = "";

    [ObservableValue] public ReportPrize? prize { get; set => Set(ref field, value); }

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

/// <summary>A thing that a hero has found. It leads to where it lies now.</summary>
public sealed class ReportPrize(AdventureDroppedItem found) : ObservableModel
{
    private const int Inventory = 2;

    [ObservableValue] public InventoryItem item { get; } = found.item!;

    [ObservableValue] public int amount { get; } = found.amount;

    [ObservableValue] public string name { get; } = found.item!.name.DecodeBrowserName();

    [ObservableValue]
    public string use { get; } = string.Join('\n', found.item!.attributes?.Select(static attribute => attribute.effectDescriptionDecoded) ?? []);

    [UICallable]
    public void Open() => Opener.ShowWindowAndTab(DetailWindows.HeroWindow, Inventory);
}

/// <summary>A sentence with its sign. One about a place leads there.</summary>
public sealed class ReportFact(string icon, string text, int cellId = 0) : ObservableModel
{
    [ObservableValue] public string icon { get; } = icon;

    [ObservableValue] public string text { get; } = text;

    [ObservableValue] public bool leadsOn => cellId > 0;

    [UICallable]
    public void Open()
    {
        if (cellId > 0)
            MapPlace.Open(cellId);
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
