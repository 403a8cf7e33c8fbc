/*
 * Shows an alliance in an answer: its texts, standing, banner, medals, diplomacy and members.
 * Places and counts come from the viewer's Rankings, relations from the world's Diplomacy. Views
 * lead to each other in circles, from an alliance to its relations and back to alliances. This
 * ends only because each property builds its view when it is read, so don't build them in
 * constructors.
 */
using System.Globalization;
using Velmora.LocalWorld.Data;
using Velmora.LocalWorld.Simulation;

namespace Velmora.LocalWorld.Answers;

/// <summary>An alliance as everybody sees it.</summary>
internal class AllianceView(Viewer viewer, Alliance alliance)
{
    protected Viewer Viewer { get; } = viewer;
    protected Alliance Alliance { get; } = alliance;

    public string objectId => Alliance.Id.ToString(CultureInfo.InvariantCulture);
    public int id => Alliance.Id;
    public string name => Wire.Encode(Alliance.Name);
    public string tag => Wire.Encode(Alliance.Tag);
    /// <summary>
    /// Texts must hold at least two entries, as both are read by position. They are translated
    /// before being encoded, so Sentences sees the plain text.
    /// </summary>
    public string description1 => Wire.Encode(Sentences.Translate(Alliance.Texts[0]));
    public string description2 => Wire.Encode(Sentences.Translate(Alliance.Texts[1]));
    public int rank => Viewer.Rankings.PlaceOf(Alliance);
    public double points => Viewer.Rankings.PeopleOf(Alliance);
    public int membersCount => Viewer.Rankings.CountOf(Alliance);
    public AllianceBannerView? banner => Alliance.Banner is { } own ? new AllianceBannerView(own) : null;
    public IEnumerable<AllianceMedalView> medals => Alliance.Medals.Select(static medal => new AllianceMedalView(medal));
    public AllianceDiplomacyView allianceDiplomacy => new(Viewer, Alliance);

    /// <summary>The strongest first: clients number them.</summary>
    public IEnumerable<object> members => Viewer.Rankings.Players.Where(player => player.AllianceId == Alliance.Id).Select(ViewOf);

    /// <summary>
    /// A derived view can show its members differently by overriding this, while the choice and
    /// order of members stay the same.
    /// </summary>
    protected virtual object ViewOf(Player member) => new AllianceMemberView(Viewer, Alliance, member);
}

/// <summary>What everybody may know of a member.</summary>
internal sealed class AllianceMemberView(Viewer viewer, Alliance alliance, Player member)
{
    public PlayerView player => new(viewer, member);
    public string position => Wire.Encode(Sentences.Translate(alliance.MemberOf(member).Position));
}

internal sealed class AllianceBannerView(Banner banner)
{
    public int baseForm => banner.BaseForm;
    public int pattern => banner.Pattern;
    public int backSymbol => banner.BackSymbol;
    public int frontSymbol => banner.FrontSymbol;
    /// <summary>
    /// The position in Colours decides what a colour is for, so the six must be stored in this
    /// order: border, base, primary, secondary, front symbol, back symbol.
    /// </summary>
    public string borderColor => banner.Colours[0];
    public string baseColor => banner.Colours[1];
    public string primaryColor => banner.Colours[2];
    public string secondaryColor => banner.Colours[3];
    public string frontSymbolColor => banner.Colours[4];
    public string backSymbolColor => banner.Colours[5];
}

internal sealed class AllianceDiplomacyView(Viewer viewer, Alliance alliance)
{
    /// <summary>
    /// Relations that are only offered are left out here, so those listed all have the status
    /// active.
    /// </summary>
    public IEnumerable<OwnAllianceDiplomacyRelationView> existingRelations => viewer.World.Diplomacy.Of(alliance)
        .Where(relation => relation.IsAccepted).Select(relation => new OwnAllianceDiplomacyRelationView(viewer, relation));

    /// <summary>
    /// Null, and not an empty list, if the alliance is in no union. Otherwise the alliance itself
    /// is not filtered out of the members.
    /// </summary>
    public IEnumerable<AllianceView>? unionMembers => viewer.World.Diplomacy.UnionOf(alliance)?.Members.Select(member => AllianceViews.Of(viewer, member));
}

internal sealed class OwnAllianceDiplomacyRelationView(Viewer viewer, Relation relation)
{
    public int id => relation.Id;
    public int type => (int)relation.Kind;
    public AllianceView from => AllianceViews.Of(viewer, relation.FromId);
    public AllianceView to => AllianceViews.Of(viewer, relation.ToId);
    public string status => relation.IsAccepted ? "active" : "notAccepted";
}

internal static class AllianceViews
{
    /// <summary>
    /// The id has to belong to an alliance in the state. Find gives null for another, and the
    /// exclamation mark only quiets the compiler, so it would show first when a property is read.
    /// </summary>
    public static AllianceView Of(Viewer viewer, int id) => new(viewer, viewer.World.State.Alliances.Find(alliance => alliance.Id == id)!);
}
