using DODezade.GraphQL.DTO;
using RADadedudev.GraphQL;
using Velmora.Framework;

namespace Velmora.Tests.Client;

/// <summary>The state of a game without a server: what it says comes from texts. The clock is turned by hand.</summary>
internal sealed class GameState : IDisposable
{
    public GameState(DateTimeOffset? now = null)
    {
        // Tests without a program leave the time of their only frame behind.
        ProcessState.Reset();
        Program = new(now: now);
        var services = new Node("Services");
        services.Add<GameHelper>().frameworkConfig = new();
        services.Add<BuildSettingsService>();
        services.Add<StageServiceProvider>();
        services.Add<ServerObjectUpdatingService>();
        services.Add<RestApiService>();
        services.Add<VillageChangeService>();
        services.Add<ArtefactService>();
        services.EnterScene(Scenes.Lasting);
    }

    public Headless Program { get; }

    public static OwnPlayer Player(string json, OwnPlayer.Query query = OwnPlayer.Query.All)
    {
        var player = OwnPlayer.GetNoFetch();
        player.Fill<OwnPlayerDTO>(json, (int)query);
        return player;
    }

    public static OwnVillage Village(string json, OwnVillage.Query query = OwnVillage.Query.All)
    {
        var record = new OwnVillageDTO();
        record.Read(json);
        var village = OwnVillage.GetById(record)!;
        village.CopyValuesFromDTO(record, (int)query, beSilent: false);
        return village;
    }

    public static BootstrapData Rules(string json, BootstrapData.Query query = BootstrapData.Query.All)
    {
        var rules = BootstrapData.GetNoFetch();
        rules.Fill<BootstrapDataDTO>(json, (int)query);
        return rules;
    }

    /// <summary>Runs until something is asked of the server again, and tells which variants and after how many seconds.</summary>
    public (int[] Queries, int Seconds) WaitUntilAsked(GraphQLFetchable thing)
    {
        var start = GameHelper.GetTimestamp();
        while (thing.GraphQlObjectInfos.OutstandingQueryTypes.Count == 0 && GameHelper.GetTimestamp() < start + 100)
            Program.Frame();
        return ([.. thing.GraphQlObjectInfos.OutstandingQueryTypes], GameHelper.GetTimestamp() - start);
    }

    public void Dispose() => Program.Dispose();
}
