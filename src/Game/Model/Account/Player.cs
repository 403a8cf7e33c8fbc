namespace DODezade.Generated.GraphQL;

public partial class Player
{
    private const int NatureId = -4;

    [ObservableValue] public string nameDecoded { get; set => Set(ref field, value); } = "";

    /// <summary>He is still a beginner, whom nobody may attack.</summary>
    public bool IsProtected => noobProtection > GameHelper.GetTimestamp();

    /// <summary>The player to whom free oases belong. The server doesn't know it.</summary>
    public static Player GetNaturePlayer()
    {
        var nature = GetNoFetch(NatureId);
        if (nature.id != 0)
            return nature;

        nature.id = NatureId;
        nature.name = nature.nameDecoded = Translate.DoTranslate("allgemein.v4");
        nature.isFilled = true;
        // Filled at some time, so that nobody asks the server.
        nature.GraphQlObjectInfos.SetLastUpdateTime((int)Query.All, 1);
        nature.GraphQlObjectInfos.SetLastUpdateTime((int)Query.Stub, 1);
        return nature;
    }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        nameDecoded = name.DecodeBrowserName();
    }
}
