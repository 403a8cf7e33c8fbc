using DODezade.Generated.GraphQL;

namespace DODezade.Scripts.DataManagementHelpers;

/// <summary>What the title of a report is made of.</summary>
public class ReportTranslationInformation : ObservableModel
{
    /// <summary>The sentence, without the "berichte." that all titles share.</summary>
    [ObservableValue] public string? translateKey { get; set => Set(ref field, value); }

    [ObservableValue] public string? name1 { get; set => Set(ref field, value); }

    [ObservableValue] public string? name2 { get; set => Set(ref field, value); }

    [ObservableValue] public ReportVillageInformation? nameInfo { get; set => Set(ref field, value); }

    [ObservableValue] public ReportVillageInformation? name1Info { get; set => Set(ref field, value); }

    [ObservableValue] public ReportVillageInformation? name2Info { get; set => Set(ref field, value); }

    [ObservableValue] public string? coordX { get; set => Set(ref field, value); }

    [ObservableValue] public string? coordY { get; set => Set(ref field, value); }

    [ObservableValue] public int coordsMapId { get; set => Set(ref field, value); }

    [ObservableValue] public string? villageName { get; set => Set(ref field, value); }

    [ObservableValue] public int villageId { get; set => Set(ref field, value); }
}

/// <summary>A village or an oasis that a title names.</summary>
public class ReportVillageInformation : ObservableModel
{
    [ObservableValue] public int id { get; set => Set(ref field, value); }

    [ObservableValue] public string? name { get => village?.nameDecoded ?? field; set => Set(ref field, value); }

    /// <summary>Whose name it is, if it isn't made up here: that may be another one tomorrow.</summary>
    public Village? village { get; set; }

    [ObservableValue] public int mapId { get; set => Set(ref field, value); }

    /// <summary>The name as players read it, with coordinates in brackets; null where the name itself will do.</summary>
    [ObservableValue] public string? shownName { get; set => Set(ref field, value); }
}

public class InjectableReportTranslationInformation : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public ReportTranslationInformation? reportTranslationInformation { get; set => SetObject(ref field, value); }
}

public class InjectableReportVillageInformation : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public ReportVillageInformation? reportVillageInformation { get; set => SetObject(ref field, value); }
}
