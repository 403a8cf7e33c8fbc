using DODezade.Generated.GraphQL;
using DODezade.Interfaces.Services;
using DODezade.Services;
using DODezade.Utilities;
using RADadedudev;
using Velmora.Engine;

namespace Velmora.Screens.Shell;

/// <summary>Where the player is, and the way out.</summary>
public sealed class MainSceneController : VDMViewModel
{
    [ObservableValue] public OwnVillage? village { get; private set => Set(ref field, value); }

    /// <summary>Also without an answer from the server the player gets out.</summary>
    [UICallable]
    public Promise LogOut()
    {
        var scenes = StageServiceProvider.Get<ISceneService>();
        return StageServiceProvider.Get<IAuthorizationService>().Logout()
            .Then(static _ => { })
            .Catch(exception => LogsHelper.LogWarning($"The server did not hear of the logout: {exception.Message}", nameof(MainSceneController)))
            .Then(scenes.ExitToLogin);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(Show);
    }

    private void Show(OwnVillage current) => village = current;
}
