using DODezade.MainUI;

namespace Velmora.Screens.Main;

/// <summary>1, 2 and 3 lead to the fields, the village and the map, as their buttons do from the start of the line; + and − zoom.</summary>
public sealed class ViewKeys : Behaviour
{
    private const float ZoomStep = 1.25f;

    /// <summary>The keys of this frame that mean the view itself: nobody else wanted them, and no window lies over it. A guided tour needs the screen as it is.</summary>
    public static IEnumerable<KeyEvent> Pressed =>
        InputState.Keys.Count > 0 && ViewModel.GetInstanceOf<TutorialOnRailsController>() is null && Focus.Current?.Get<TextField>() is null
        && ViewModel.GetInstanceOf<MainUIStateController>() is { openWindowFullyOverlaysUi: false }
            ? InputState.Keys.Where(static key => !key.Used)
            : [];

    protected override void OnFrame()
    {
        foreach (var key in Pressed)
        {
            if (!key.IsRepeat && ViewModel.GetInstanceOf<MainUIStateController>() is { } main)
                Follow(key, main);
        }
    }

    private static void Follow(KeyEvent key, MainUIStateController main)
    {
        switch (key)
        {
            case { Key: Key.D1 }:
                main.SwitchToResourcesView();
                break;
            case { Key: Key.D2 }:
                main.SwitchToVillageView();
                break;
            case { Key: Key.D3 }:
                main.SwitchToMapView();
                break;
            // On many keyboards the plus is above it.
            case { Text: "+" or "=" }:
                Zoom(ZoomStep);
                break;
            case { Text: "-" }:
                Zoom(1 / ZoomStep);
                break;
        }
    }

    private static void Zoom(float factor)
    {
        var cameras = StageServiceProvider.Get<ICameraService>();
        if (cameras.CurrentCamera is { } camera)
            cameras.SafeSetNewOrthoSize(camera.Size / factor);
    }
}
