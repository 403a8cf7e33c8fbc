using RADadedudev.GraphQL;
using Velmora.Screens.Map;

namespace DODezade.UIComponents.Windows.Statistics;

/// <summary>The wonders of the world and how high they stand.</summary>
public sealed class StatisticsWonderOfTheWorldTabController : DetailWindowTabController
{
    /// <summary>None until they have come.</summary>
    [ObservableValue] public GraphQLFetchableList<WonderOfWorldStatEntry>? worldOfWonders { get; private set => Set(ref field, value); }

    public void Init() => WonderOfWorldStatEntry.PromiseCollectionGetFromStatisticsWow().Then(known => worldOfWonders = known).Done();

    /// <summary>Shows the place of a wonder.</summary>
    [UICallable]
    public async Promise ClickBehaviour(WonderOfWorldStatEntry entry)
    {
        var cell = await MapCell.PromiseGet(new Coordinate { x = entry.village!.x, y = entry.village.y }, forceFetch: false);
        if (IsRunning)
            Opener.ShowMapCell(cell);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Init();
    }
}
