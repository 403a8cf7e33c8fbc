using DODezade.Scripts.DataManagementHelpers;

namespace Velmora.Screens.Social.Reports;

/// <summary>A report in the parts that all kinds are put together from.</summary>
public sealed class ReportContent : ObservableModel
{
    /// <summary>In one or two words, how it ended.</summary>
    [ObservableValue] public string verdict { get; set => Set(ref field, value); } = "";

    [ObservableValue] public ReportGroundKind ground { get; set => Set(ref field, value); }

    [ObservableValue] public string symbol { get; set => Set(ref field, value); } = "";

    /// <summary>Loot, delivery, or what scouts have seen.</summary>
    [ObservableValue] public ResourceAmounts? goods { get; set => Set(ref field, value); }

    [ObservableValue] public string goodsCaption { get; set => Set(ref field, value); } = "";

    /// <summary>Beside the goods.</summary>
    [ObservableValue] public string goodsLimit { get; set => Set(ref field, value); } = "";

    [ObservableValue] public ObservableList<ReportSide> sides { get; } = [];

    [ObservableValue] public ObservableList<ReportFact> facts { get; } = [];

    [ObservableValue] public ObservableList<ReportComparison> comparisons { get; } = [];
}

/// <summary>A sentence with its sign.</summary>
public sealed class ReportFact(string icon, string text) : ObservableModel
{
    [ObservableValue] public string icon { get; } = icon;

    [ObservableValue] public string text { get; } = text;
}

/// <summary>The same figure of both sides.</summary>
public sealed class ReportComparison(string title, int attacker, int defender) : ObservableModel
{
    [ObservableValue] public string title { get; } = title;

    [ObservableValue] public int attacker { get; } = attacker;

    [ObservableValue] public int defender { get; } = defender;
}
