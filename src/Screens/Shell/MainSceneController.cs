/*
 * Each time the view is enabled, asks the village change service to call Show with the village
 * data; Show stores it in the bound property, which is null until then.
 */
using DODezade.Generated.GraphQL;
using DODezade.Interfaces.Services;
using DODezade.Services;
using DODezade.Utilities;
using RADadedudev;

namespace Velmora.Screens.Shell;

/// <summary>Where the player is.</summary>
public sealed class MainSceneController : VDMViewModel
{
    [ObservableValue] public OwnVillage? village { get; private set => Set(ref field, value); }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(Show);
    }

    private void Show(OwnVillage current) => village = current;
}
