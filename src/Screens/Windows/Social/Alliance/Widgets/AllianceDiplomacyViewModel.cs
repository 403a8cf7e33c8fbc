/*
 * Shows the relations of an alliance, sorted into wars, pacts and allies. Ask fetches and observes
 * the alliance and notes which kinds the text wants. CheckRelationsCounts then sets a flag for
 * each kind that has an entry, using the same filters that the template can call for its lists, so
 * flags and lists agree.
 */
using Velmora.Screens.Social.Alliances;
using Status = DODezade.Generated.GraphQL.OwnAllianceDiplomacyRelation.Status;
using Type = DODezade.Generated.GraphQL.OwnAllianceDiplomacyRelation.Type;

namespace DODezade.UIComponents.Windows.AllianceInfo;

/// <summary>Friends and enemies of an alliance, in a text.</summary>
public sealed class AllianceDiplomacyViewModel : AllianceWidget<(int AllianceId, int Kinds)>
{
    /// <summary>
    /// The kinds are single bits and can be added up: 5 stands for War and Ally, and 7 for All.
    /// </summary>
    [Flags]
    public enum DisplayedInformation
    {
        None = 0,
        War = 1,
        Nap = 2,
        Ally = 4,
        All = War | Nap | Ally,
    }

    [ObservableValue] public Alliance? alliance { get; private set => Set(ref field, value); }

    [ObservableValue] public DisplayedInformation currentlyShownInformation { get; private set => Set(ref field, value); }

    [ObservableValue] public bool anyWar { get; private set => Set(ref field, value); }

    [ObservableValue] public bool anyNap { get; private set => Set(ref field, value); }

    [ObservableValue] public bool anyAlly { get; private set => Set(ref field, value); }

    protected override void Ask((int AllianceId, int Kinds) thing)
    {
        // Ask can run again for the same widget, and the former alliance must no longer set the
        // flags.
        StopObserving(alliance);
        alliance = Alliance.Get(forceRefresh: true, thing.AllianceId);
        // Observed deeply because the flags depend on relations and union members that lie inside
        // the alliance.
        ObserveWhole(alliance, CheckRelationsCounts, deepObserve: true, instantlyCallWhenFilled: true);
        // The number is taken over unchecked as a combination of bits, so 3 means War and Nap.
        currentlyShownInformation = (DisplayedInformation)thing.Kinds;
    }

    [UICallable]
    public bool FilterWarRelations(OwnAllianceDiplomacyRelation relation) => IsGoingOn(relation, Type.War);

    [UICallable]
    public bool FilterNapRelations(OwnAllianceDiplomacyRelation relation) => IsGoingOn(relation, Type.NAP);

    [UICallable]
    public bool FilterConfederacyRelations(OwnAllianceDiplomacyRelation relation) => IsGoingOn(relation, Type.Confederacy);

    /// <summary>
    /// The list of union members can hold the shown alliance itself, which is not its own ally.
    /// </summary>
    [UICallable]
    public bool FilterUnions(Alliance other) => other.id != alliance?.id;

    /// <summary>
    /// A relation that is being deleted still counts as going on. Other states do not, nor does a
    /// null entry, for which the comparison of types already fails.
    /// </summary>
    private static bool IsGoingOn(OwnAllianceDiplomacyRelation? relation, Type type) =>
        relation?.typeEnum == type && relation.statusEnum is (Status.Active or Status.InDeletion);

    /// <summary>
    /// Comparing with true turns missing diplomacy or a missing list into false.
    /// </summary>
    private void CheckRelationsCounts()
    {
        var relations = alliance?.allianceDiplomacy?.existingRelations;
        anyWar = relations?.Exists(FilterWarRelations) == true;
        anyNap = relations?.Exists(FilterNapRelations) == true;
        // Either source is enough: another member of the union or a confederacy that is going on.
        anyAlly = alliance?.allianceDiplomacy?.unionMembers?.Exists(FilterUnions) == true || relations?.Exists(FilterConfederacyRelations) == true;
    }
}
