/*
 * Keeps the player's stored artefacts, has them fetched again at intervals, and finds the
 * strongest bonus among them. Before InitAfterLogin has run there is no list, and GetActiveBonus
 * answers -1.
 */
using DODezade.Generated.GraphQL;
using RADadedudev.GraphQL;

namespace DODezade.Services;

public sealed class ArtefactService : Component, IArtefactService
{
    private const int CurrentVillage = -1;
    private const float NoBonus = -1;

    private GraphQLFetchableList<Artefact>? storedArtefacts;

    public void InitAfterLogin()
    {
        storedArtefacts = Artefact.CollectionGetFromOwnPlayerStoredArtefacts();
        // For the windows that show them.
        Artefact.CollectionGetByLargeArtefacts();
        Artefact.CollectionGetBySmallArtefacts();
        RepeatedCallHelper.RepeatedCallingUnique(Refresh, 60.0, Node);
    }

    /// <summary>The highest bonus of this kind that works for a village; -1 for none.</summary>
    public float GetActiveBonus(Artefact.Type type, int forVillageId)
    {
        var villageId = forVillageId == CurrentVillage ? OwnPlayer.Get().currentVillageId : forVillageId;
        // A scope of 0 or less works for any village, a higher one only where the artefact lies.
        // The prepended -1 keeps Max from throwing when nothing matches. With 1.5 bound to another
        // village and 1.2 in this one, the result is 1.2.
        return (storedArtefacts ?? [])
            .Where(artefact => artefact.isActive && artefact.type == (int)type && (artefact.scope <= 0 || artefact.village?.id == villageId))
            .Select(static artefact => artefact.artefactBonus)
            .Prepend(NoBonus)
            .Max();
    }

    private void Refresh() => storedArtefacts?.Update((int)Artefact.Query.All);
}
