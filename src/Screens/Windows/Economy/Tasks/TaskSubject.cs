using Velmora.Screens.Kit;
using Task = DODezade.Generated.GraphQL.Task;

namespace DODezade.Scripts.UIComponents.Windows.PlayerTasks;

/// <summary>What a task is about, as a silhouette.</summary>
public sealed class TaskSubject : InjectableViewModel
{
    [InjectableValue]
    public Task? task
    {
        get;
        set
        {
            field = value;
            // The same object can become another task when the list comes again.
            ObserveWholeOnly(value, ShowSymbol);
            ShowSymbol();
        }
    }

    [ObservableValue] public string symbol { get; private set => Set(ref field, value); } = "notebook";

    private void ShowSymbol() =>
        symbol = task is { metadata.buildingId: > 0 and var building } ? BuildingSymbols.Of(building)["symbols/".Length..] : SymbolOf(task?.type);

    private static string SymbolOf(string? type) => type switch
    {
        "all-fields" => "plow",
        "people" => "family-house",
        "wall" => "stone-wall",
        "adventures" => "compass",
        "hero-level" => "crested-helmet",
        "troops" => "crossed-swords",
        "villages" => "village",
        _ => "notebook",
    };
}
