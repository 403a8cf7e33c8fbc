/*
 * Describes artefacts, their powers and who held them. Each ArtefactView keeps two types: kind is
 * what the artefact is, and face is whose power it has today, which differs for a mask. Name,
 * scope and required level come from kind, while type and bonus come from face. All and Near
 * choose the artefacts to show.
 */
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

internal sealed class ArtefactView(Viewer viewer, Artefact artefact)
{
    private const int Fool = 0;
    private readonly ArtefactType kind = Relics.TypeOf(artefact);

    /// <summary>Whose power it has today.</summary>
    private readonly ArtefactType face = viewer.World.Relics.FaceOf(artefact);

    public int id => artefact.Id;
    public string name => kind.Name;

    /// <summary>In words; of a mask also what it can do today.</summary>
    public string effect => face != kind ? $"{kind.Effect} {face.Effect}" : kind.Effect;

    /// <summary>Clients count the bonus by it, so a mask has that of its face.</summary>
    public int type => face.Kind;
    /// <summary>
    /// Asks kind and not face, so a mask is still known as one while type shows the kind it
    /// imitates.
    /// </summary>
    public bool isFool => kind.Kind == Fool;
    public bool isRandom => isFool;
    public bool isUnique => kind.IsUnique;
    public bool isActive => viewer.World.Relics.IsActive(artefact);
    public string scope => kind.IsForAccount ? "ACCOUNT" : "VILLAGE";
    public double artefactBonus => face.Strength;
    public int requiredLevel => kind.Treasury;
    public long conquerTime => artefact.TakenAt;
    public long timeOfActivation => Relics.ActiveFrom(artefact);
    /// <summary>
    /// An artefact must always lie in a village that exists; Near relies on this too when it
    /// measures distances.
    /// </summary>
    public VillageView village => new(viewer, viewer.World.FindVillage(artefact.VillageId)!);
    public IEnumerable<FormerOwnersView> formerOwners => artefact.Former.Select(former => new FormerOwnersView(viewer, former));

    /// <summary>
    /// The filter sees the artefact's own type, so a mask is not found under the kind of its face.
    /// </summary>
    public static IEnumerable<ArtefactView> All(Viewer viewer, Func<ArtefactType, bool> which) =>
        viewer.World.State.Artefacts.Where(artefact => which(Relics.TypeOf(artefact))).Select(artefact => new ArtefactView(viewer, artefact));

    /// <summary>The nearest of each kind.</summary>
    public static IEnumerable<ArtefactView> Near(Viewer viewer, Village home) => viewer.World.State.Artefacts
        .OrderBy(artefact => viewer.World.Distance(home, viewer.World.FindVillage(artefact.VillageId)!)).DistinctBy(artefact => artefact.Type)
            .Select(artefact => new ArtefactView(viewer, artefact));
}

internal sealed class FormerOwnersView(Viewer viewer, FormerOwner former)
{
    public PlayerView player => new(viewer, viewer.World.FindPlayer(former.PlayerId)!);
    /// <summary>
    /// A former village may be gone, which gives null, but the former player must still exist.
    /// </summary>
    public VillageView? village => viewer.World.FindVillage(former.VillageId) is { } found ? new VillageView(viewer, found) : null;
    public long conqueredAt => former.TakenAt;
}
