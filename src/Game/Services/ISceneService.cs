using DODezade.CameraManagement;

namespace DODezade.Interfaces.Services;

/// <summary>Loads the login and the main scene and switches between the views.</summary>
public interface ISceneService : IService
{
    /// <summary>Tells the name of the view after each completed switch.</summary>
    event Action<string> ViewChanged;

    event Action LoggedOut;

    string MainSceneName { get; }

    SceneStatus CurrentSceneStatus { get; }

    IReadOnlyDictionary<string, Node> LoadedViewParentObjects { get; }

    void Init(string nameMainScene);

    void LoadMainScene(Action? sceneLoadedCallback);

    void LoadLoginScene();

    bool LoadOtherScene(string sceneName);

    Node MoveSceneNodesToMainScene(IEnumerable<Node> objectsInScene, string parentName);

    bool SwitchToVillageView();

    bool SwitchToResourcesView();

    bool SwitchToMapView(int xPos, int yPos);

    bool SwitchToOtherView(string viewName);

    void ExitToLogin();

    IScreenConfiguration? GetCurrentScreenConfiguration();

    void SetCurrentScreenConfiguration(IScreenConfiguration configuration);
}

public enum SceneStatus
{
    NotLogged = 0,
    VillageView = 1,
    ResourcesView = 2,
    MapView = 3,
    Other = 4,
}
