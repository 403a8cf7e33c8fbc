using RADadedudev.GraphQL;
using Velmora.Game.Model.Account;
using Velmora.Rules;

namespace DODezade.Generated.GraphQL;

public partial class BootstrapData
{
    /// <summary>In their hands a cranny hides more.</summary>
    public const float GaulsCrannyBonus = Stock.GaulsCranny;

    /// <summary>What the game world's clock is ahead of universal time.</summary>
    [ObservableValue] public int serverTimeUtcOffsetSeconds { get; set => Set(ref field, value); }

    /// <summary>The building rules as they are for Gauls. Whoever wants to hear of changes observes <see cref="buildingsRaw"/>.</summary>
    public GraphQLObservableList<BootstrapBuilding>? gaulBuildings { get; private set; }

    /// <summary>The building rules for the village that the player looks at.</summary>
    public GraphQLObservableList<BootstrapBuilding>? buildings
    {
        get => OwnVillage.GetCurrent()?.tribeId == (int)OwnPlayer.TribeId.Gauls ? gaulBuildings : buildingsRaw;
        set
        {
            buildingsRaw = value;
            MakeGaulBuildings();
        }
    }

    /// <summary>The rules for buildings of a type, see <see cref="Building.TypeId"/>; none before they have come.</summary>
    public BootstrapBuilding? GetBuilding(int typeId) => buildings?.Find(building => building.type == typeId);

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        if (mapConfiguration is { } map && !MapIdUtility.IsUsable(map))
            LogsHelper.LogError($"The world has {map.width} × {map.height} cells. Without an odd number of them on each side no place can be found.", nameof(BootstrapData));
        MakeGaulBuildings();
        serverTimeUtcOffsetSeconds = UtcOffset.Seconds(serverTimezoneOffset) ?? serverTimeUtcOffsetSeconds;

        // Gauls train traps like units.
        if (tribes?.Find(tribe => tribe.id == (int)OwnPlayer.TribeId.Gauls) is { trap: { } trap, units: { } units } && !units.Contains(trap))
            units.Add(trap);
    }

    private void MakeGaulBuildings()
    {
        gaulBuildings = null;
        if (buildingsRaw is null)
            return;

        gaulBuildings = [];
        gaulBuildings.AddRange(buildingsRaw.Select(static building => building.type == (int)Building.TypeId.Cranny ? WithGaulsBonus(building) : building));
    }

    private static BootstrapBuilding WithGaulsBonus(BootstrapBuilding cranny)
    {
        var copy = new BootstrapBuilding(cranny) { levels = [] };
        foreach (var level in cranny.levels ?? [])
            copy.levels.Add(new(level) { effectValue = level.effectValue * GaulsCrannyBonus });
        return copy;
    }
}
