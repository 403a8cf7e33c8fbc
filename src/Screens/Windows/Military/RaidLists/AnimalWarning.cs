using DODezade.Scripts.DataManagementHelpers;
using Velmora.Game.Backend;
using Velmora.Screens.Military;

namespace DODezade.UIComponents.Windows.RallyPoint.RaidListWindow;

/// <summary>What the animals of an oasis would do to those who are to raid it, for the popups that choose a target.</summary>
public sealed class AnimalWarning : ObservableModel
{
    private readonly LastOnly forecasts = new();

    /// <summary>Empty while there is no danger, or none is known.</summary>
    [ObservableValue] public string text { get; private set => Set(ref field, value); } = "";

    /// <param name="target">None as long as it can't be saved.</param>
    /// <param name="list">Whose village they come from.</param>
    public void Check(Village? target, SelectableAmounts? raiders, FarmList? list)
    {
        var forecast = forecasts.Begin();
        text = "";
        if (target is { typeEnum: OwnVillage.Type.FreeOasis } && raiders?.GetTotalSelectedUnits() > 0 && list is not null)
            Ask(target, raiders, RaidUnits.HomeOf(list), forecast).Catch(Forgiven.Failure);
    }

    private async Promise Ask(Village oasis, SelectableAmounts raiders, OwnVillage home, LastOnly.Turn forecast)
    {
        var sentences = await OasisForecast.Warn(raiders, oasis, home);
        if (forecast.IsLast)
            text = string.Concat(sentences);
    }
}
