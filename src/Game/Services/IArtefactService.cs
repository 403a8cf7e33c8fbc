using DODezade.Generated.GraphQL;

namespace DODezade.Interfaces.Services;

/// <summary>What the stored artefacts of the player add to the rules.</summary>
public interface IArtefactService : IService
{
    void InitAfterLogin();

    /// <param name="forVillageId">-1 for the current village.</param>
    float GetActiveBonus(Artefact.Type type, int forVillageId);
}
