namespace DODezade.Interfaces.Services;

/// <summary>What the stored artefacts of the player add to the rules.</summary>
public interface IArtefactService : IService
{
    void InitAfterLogin();
}
