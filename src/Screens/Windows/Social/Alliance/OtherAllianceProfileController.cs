/*
 * Shows one alliance in a window with tabs for its profile, members and relations. Setup is the
 * way in: it resets the tab, takes over the alliance and asks for its details and its members. The
 * template then reads the observable properties and calls the methods marked as callable to change
 * the tab or to pick out members with a position.
 */
using RADadedudev.GraphQL;
using Velmora.Screens.Texts;

namespace DODezade.UIComponents.Windows.AllianceInfo;

/// <summary>Any alliance as everybody sees it.</summary>
public sealed class OtherAllianceProfileController : DetailWindowController, ILinkTarget<Alliance>
{
    public enum SubTab
    {
        Profile = 0,
        Members = 1,
        Relations = 2,
    }

    [ObservableValue] public Alliance? alliance { get; private set => Set(ref field, value); }

    [ObservableValue] public GraphQLFetchableList<AllianceMember>? allianceMembers { get; private set => Set(ref field, value); }

    /// <summary>Numbered like <see cref="SubTab"/>.</summary>
    [ObservableValue] public int currentTab { get; set => Set(ref field, value); }

    public void Setup(Alliance thing)
    {
        ArgumentNullException.ThrowIfNull(thing);
        // A window that was left on another tab starts with the profile again for the next
        // alliance.
        currentTab = (int)SubTab.Profile;
        alliance = thing;
        // The alliance is already on show as it was handed in, and this asks for the fields of
        // Query.All on top.
        thing.Update((int)Alliance.Query.All);
        allianceMembers = AllianceMember.CollectionGetFromAllianceMembers(forceRefresh: true, thing.id);
    }

    /// <summary>Those with a title are the ones to talk to.</summary>
    [UICallable]
    public bool FilterAllianceMemberByPosition(AllianceMember member) => !string.IsNullOrEmpty(member.position);

    [UICallable]
    public void ShowMembers() => currentTab = (int)SubTab.Members;

    /// <summary>
    /// Works only for a player whose alliance has at least one relation, since the first one
    /// supplies the alliance to show.
    /// </summary>
    [WindowSample(DetailWindows.OtherAlliancePopup)]
    private static void ShowSample() =>
        OwnAlliance.PromiseGet(OwnPlayer.Get().alliance!.id, forceFetch: false)
            .Then(static own => LinkTargets.Open(DetailWindows.OtherAlliancePopup, own.diplomacy!.existingRelations![0]!.otherAlliance!)).Done();
}
