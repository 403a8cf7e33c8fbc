using DODezade.MainUI;

namespace Velmora.Screens.Main;

/// <summary>1, 2 and 3 lead to the fields, the village and the map, as their buttons do from the start of the line.</summary>
public sealed class ViewKeys : Behaviour
{
    protected override void OnFrame()
    {
        // A guided tour needs the screen as it is.
        if (ViewModel.GetInstanceOf<TutorialOnRailsController>() is not null)
            return;
        foreach (var key in InputState.Keys)
        {
            if (!key.Used && !key.IsRepeat && Node.GetInParents<MainUIStateController>() is { openWindowFullyOverlaysUi: false } main && Focus.Current?.Get<TextField>() is null)
                Follow(key.Key, main);
        }
    }

    private static void Follow(Key key, MainUIStateController main)
    {
        switch (key)
        {
            case Key.D1:
                main.SwitchToResourcesView();
                break;
            case Key.D2:
                main.SwitchToVillageView();
                break;
            case Key.D3:
                main.SwitchToMapView();
                break;
        }
    }
}
