namespace DODezade.Interfaces.Services;

public interface IAnimationsToolboxService : IService
{
    ICloudsController? CloudsController { get; }

    void SetLoadingAnimationState(bool visible);
}

/// <summary>The clouds that close over a view while it changes.</summary>
public interface ICloudsController
{
    void SetClouding(bool scaled);

    void SetClearing();
}
