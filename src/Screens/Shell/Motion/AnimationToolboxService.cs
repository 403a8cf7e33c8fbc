using Velmora.Framework;

namespace DODezade.Services;

/// <summary>The clouds and the loading picture. They lie on canvases of their own, so that they outlast a change of scene.</summary>
public sealed class AnimationToolboxService : Component, IAnimationsToolboxService
{
    private ICloudsController? cloudsController;
    private Node? loadingAnimation;

    public ICloudsController CloudsController => cloudsController ??= ViewLibrary.Make("cloud-layer", Node).GetInChildren<ICloudsController>().First();

    public void SetLoadingAnimationState(bool visible)
    {
        if (visible && loadingAnimation is null)
            loadingAnimation = LoadingPicture.Make(Node);
        loadingAnimation?.SetActive(visible);
    }
}
