namespace DODezade.Generated.GraphQL;

public partial class GameWorldProgressStage
{
    [ObservableValue] public StageType idEnum { get; set => Set(ref field, value); }

    /// <summary>The picture of the stage in its state; some are painted for each tribe.</summary>
    [ObservableValue] public string spriteName { get; set => Set(ref field, value); } = "";

    [ObservableValue] public string playerNameDecoded { get; private set => Set(ref field, value); } = "";

    /// <summary>The symbol of the stage, whatever its state.</summary>
    [ObservableValue] public string symbol { get; private set => Set(ref field, value); } = "world";

    /// <summary>The key of the text that tells of the stage in its state.</summary>
    [ObservableValue] public string translateKey { get; set => Set(ref field, value); } = "";

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        idEnum = id switch
        {
            "start" => StageType.Start,
            "secondVillage" => StageType.SecondVillage,
            "artifacts" => StageType.Artifacts,
            "constructionPlans" => StageType.ConstructionPlans,
            "firstWWLevelOne" => StageType.FirstWWLevelOne,
            "serverEnd" => StageType.ServerEnd,
            _ => StageType.Error,
        };
        playerNameDecoded = playerName.DecodeBrowserName();
        symbol = idEnum switch
        {
            StageType.Start => "sunrise",
            StageType.SecondVillage => "village",
            StageType.Artifacts => "chest",
            StageType.ConstructionPlans => "treasure-map",
            StageType.FirstWWLevelOne => "great-pyramid",
            StageType.ServerEnd => "laurel-crown",
            _ => "world",
        };
        spriteName = $"{idEnum}_{status}_{tribeId}";
        translateKey = $"{id}_{status.ToString().ToLowerInvariant()}";
    }
}
