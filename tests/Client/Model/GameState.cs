using DODezade.Generated.GraphQL;
using DODezade.GraphQL.DTO;
using RADadedudev;
using Velmora.Engine;

namespace Velmora.Tests.Client.Model;

/// <summary>The state of a game without a server: what it says comes from texts. The clock is turned by hand.</summary>
internal sealed class GameState : IDisposable
{
    public GameState(DateTimeOffset? now = null)
    {
        Program = new(now: now);
        Services = new("Services");
        Services.Add<GameHelper>().frameworkConfig = new();
    }

    public Headless Program { get; }

    /// <summary>Asleep until the first <see cref="Start"/>, so that services can come on it.</summary>
    public Node Services { get; }

    public GameState Start()
    {
        Services.EnterScene(Scenes.Lasting);
        return this;
    }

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

    public void Dispose() => Program.Dispose();
}
