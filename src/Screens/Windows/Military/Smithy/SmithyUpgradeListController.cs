/*
 * Shows the orders in the smithy of the current village and the price of finishing them at once.
 * Each village that is reported moves the observation to its own smithy, and Setup then takes over
 * the orders or closes the window.
 */
using DODezade.MainUI.UpgradeQueue;
using RADadedudev.GraphQL;

namespace DODezade.UIComponents.Windows.SmithyWindow;

/// <summary>The improvements under way; it closes when there are none.</summary>
public class SmithyUpgradeListController : DetailWindowController
{
    private Smithy? smithy;

    [ObservableValue] public GraphQLObservableList<UnitInDevelopment>? unitInDevelopment { get; private set => Set(ref field, value); }

    [ObservableValue] public int finishPrice => BootstrapData.Get().goldActionPrices?.immediateConstruction ?? 0;

    /// <summary>Offers to finish everything for gold.</summary>
    [UICallable]
    public Promise FinishNow() => ImmediateConstruction.Offer();

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);
    }

    private void CurrentVillageChanged(OwnVillage village)
    {
        if (!IsRunning)
            return;
        // Without this the former village's smithy would still run Setup.
        StopObserving(smithy);
        smithy = Smithy.GetFromOwnVillageSmithy(village.id);
        ObserveWhole(smithy, Setup);
    }

    private void Setup()
    {
        unitInDevelopment = smithy?.unitsUnderResearch;
        // The pattern also covers a missing list, so null closes the window just as an empty one
        // does.
        if (unitInDevelopment is not { Count: > 0 })
            Hide();
    }
}
