/*
 * Holds the current village's four stocks for binding and keeps them moving between server
 * answers. While enabled, the village service passes villages to Follow, which swaps the observed
 * resources; Show then spreads their entries over the four properties, and the repeated Grow
 * recalculates the amounts until OnDisabled stops it.
 */
using DODezade.Scripts.DataManagementHelpers;
using DODezade.Utilities;

namespace Velmora.Screens.Windows;

/// <summary>The four stocks of the current village, growing by themselves, for every page on which something is paid for.</summary>
public sealed class VillageStocksController : VDMViewModel
{
    private Resource? resources;

    [ObservableValue] public AdditionalResourceInfo? wood { get; private set => Set(ref field, value); }

    [ObservableValue] public AdditionalResourceInfo? clay { get; private set => Set(ref field, value); }

    [ObservableValue] public AdditionalResourceInfo? iron { get; private set => Set(ref field, value); }

    [ObservableValue] public AdditionalResourceInfo? crop { get; private set => Set(ref field, value); }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageServiceProvider.Instance?.GetService<IVillageChangeService>()?.CallWithNewVillageData(Follow);
        RepeatedCallHelper.RepeatedCalling(Grow, 1.0, Node);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        RepeatedCallHelper.StopRepeatedCalling(Grow);
    }

    private void Follow(OwnVillage village)
    {
        resources = village.resources;
        ObserveWholeOnly(resources, Show, deepObserve: false);
    }

    private void Show()
    {
        // The pattern matches exactly four entries, in the order wood, clay, iron, crop. With null
        // or another count the previous values stay.
        if (resources?.additionalInfo is [var first, var second, var third, var fourth])
            (wood, clay, iron, crop) = (first, second, third, fourth);
    }

    /// <summary>
    /// Does nothing until Follow has stored a village's resources.
    /// </summary>
    private void Grow() => resources?.UpdateValues(resetFirstCalculation: false);
}
