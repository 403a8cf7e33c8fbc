namespace DODezade.UIComponents.Windows.RallyPoint.TroopsOverview.TroopsPagination;

/// <summary>The lines of one list: troops keep theirs, opened or not, when the list is fetched again.</summary>
public sealed class TroopLines
{
    private readonly Dictionary<object, RallyPointTroopsOverviewDetailsItem> lines = [];

    /// <summary>Troops that turn round begin a new one.</summary>
    public RallyPointTroopsOverviewDetailsItem Of(MovingTroop troop) =>
        Of(troop.id is { } id ? (id, troop.troopEvent?.type) : null, line => line.Show(troop));

    public RallyPointTroopsOverviewDetailsItem Of(StandingTroop troop) =>
        Of((troop.originVillage?.id, troop.currentVillage?.id, troop.currentVillage?.mapId, troop.type, troop.tribeId), line => line.Show(troop));

    private RallyPointTroopsOverviewDetailsItem Of(object? key, Action<RallyPointTroopsOverviewDetailsItem> show)
    {
        var line = key is not null && lines.TryGetValue(key, out var known) ? known : new();
        show(line);
        if (key is not null)
            lines[key] = line;
        return line;
    }
}
