/*
 * Checks the alliance's diplomacy page, its popups and its reports mostly by calling the
 * controllers directly and reading their fields, then comparing with the simulated world. OpenTab
 * opens the page and waits for its data. Orders that end something go through one
 * AllianceDiplomacyDeletePopup, which is set up anew for each question and acts only on Confirm.
 * Some tests rely on the offers and invitations the world starts with, others clear the lists and
 * build their own state before opening the page.
 */
using DODezade.UIComponents;
using DODezade.UIComponents.Windows.AllianceInfo;
using DODezade.UIComponents.Windows.Reports;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Alliances;

namespace Velmora.Tests.Client.Social;

public sealed class DiplomacyTests : IDisposable
{
    private readonly HeadlessClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void Offers_are_accepted_declined_and_ended_one_by_one()
    {
        var tab = OpenTab();
        // The world has to start with exactly one offer made by another alliance. An offer counts
        // as incoming when its from is not the own alliance.
        var incoming = Assert.Single(tab.napAndWarOffers, offer => offer.from!.id != tab.alliance!.id);
        client.Wait(tab.AcceptDiplomacy(incoming));
        // Gives the page time to load the changed lists before they are read.
        client.Run(seconds: 1);
        Assert.DoesNotContain(tab.napAndWarOffers, offer => offer.from!.id != tab.alliance!.id);

        // The accepted offer has moved to the existing relations, so it is found again through the
        // other alliance.
        var pact = tab.alliance!.diplomacy!.existingRelations!.First(relation => relation!.otherAlliance!.id == incoming.otherAlliance!.id)!;
        // This only opens the question. The truce ends when Confirm runs below.
        tab.CancelDiplomacy(pact);
        var question = (AllianceDiplomacyDeletePopup)client.Windows.InstantiatedWindows[DetailWindows.AllianceDiplomacyDeletePopup];
        Assert.Equal((AllianceDiplomacyDeletePopup.Type.TerminateExisting, "End the truce"), (question.type, question.title));
        client.Wait(question.Confirm());
        client.World.With(world => Assert.DoesNotContain(world.Diplomacy.Of(Own(world)), relation => relation.Concerns(pact.otherAlliance!.id)));
    }

    [Fact]
    public void A_relation_that_has_ended_meanwhile_never_makes_the_alliance_leave_its_union()
    {
        var tab = OpenTab();
        // The world must start with exactly one invitation to a union for Single to pass.
        client.Wait(tab.AcceptProposal(Assert.Single(tab.alliance!.diplomacy!.invitationsToUnion!)!));
        client.Run(seconds: 1);
        client.Program.TapText("Union");
        client.Run(seconds: 1);
        client.Program.Find("The union (2)");
        Assert.Equal(2, client.Shown<AllianceBannerController>().Count());

        // Sets the popup up for leaving the union and then hides it unanswered, so the last
        // question it was given is the dangerous one.
        tab.LeaveUnion();
        var question = (AllianceDiplomacyDeletePopup)client.Windows.InstantiatedWindows[DetailWindows.AllianceDiplomacyDeletePopup];
        question.Hide();
        // Names a real alliance, but with an id that is made up, as if the relation had ended
        // while the page was open.
        var gone = new OwnAllianceDiplomacyRelation { id = -1, otherAlliance = tab.alliance.diplomacy!.existingRelations![0]!.otherAlliance };
        tab.CancelDiplomacy(gone);
        client.Run(seconds: 1);

        // The variable is the same popup instance as above, so this shows that it has not
        // reappeared with its old question about the union.
        Assert.False(question.IsRunning);
        client.World.With(world => Assert.NotNull(world.Diplomacy.UnionOf(Own(world))));
    }

    [Fact]
    public void A_report_of_the_alliance_opens()
    {
        var tab = client.Open(DetailWindows.AllianceInfo).SetWindowTab<AllianceReportsController>()!;
        client.Run(seconds: 1);
        // Needs at least one report in the world. The second run above is what fills
        // paginatedData.
        tab.OpenReport(tab.paginatedData!.items[0]!);
        client.Run(seconds: 1);

        Assert.True(client.Windows.InstantiatedWindows.TryGetValue(DetailWindows.ReportDetail, out var window));
        Assert.NotNull(((ReportDetailWindowController)window).report);
    }

    [Fact]
    public void A_fourth_truce_cannot_be_offered_but_a_war_can()
    {
        client.World.With(world =>
        {
            // Only relations of the own alliance are removed, after which exactly three running
            // truces are added. Three is the limit that hasAllNaps reports.
            world.State.Relations.RemoveAll(relation => relation.Concerns(Own(world).Id));
            foreach (var other in Others(world).Take(3))
                world.State.Relations.Add(new() { Id = world.NextId(), Kind = RelationKind.Pact, FromId = Own(world).Id, ToId = other.Id, IsAccepted = true });
        });
        var popup = (AllianceDiplomacyAddPopup)client.Open(DetailWindows.AllianceDiplomacyAddPopup);
        popup.SelectType(OwnAllianceDiplomacyRelation.Type.NAP);
        Assert.True(popup.hasAllNaps);
        popup.SelectType(OwnAllianceDiplomacyRelation.Type.War);
        // Choosing war lifts the truce limit, yet the form is still not valid with no other
        // alliance chosen.
        Assert.Equal((false, false), (popup.hasAllNaps, popup.everythingValid));
    }

    /// <summary>Who proposed it decides whether it is withdrawn or declined.</summary>
    [Fact]
    public void A_question_says_what_a_yes_does()
    {
        var (ours, theirs) = client.World.With(world =>
        {
            world.State.Relations.Clear();
            world.State.Unions.Clear();
            var others = Others(world).Take(3).ToList();
            // The first argument is the alliance that offers: the own one offers to others[0], and
            // others[1] offers to it.
            world.Diplomacy.Offer(Own(world), others[0], RelationKind.Pact);
            world.Diplomacy.Offer(others[1], Own(world), RelationKind.Pact);
            // The union has to exist before Propose, as both proposals come from its members.
            world.State.Unions.Add(new() { Id = world.NextId(), Members = [Own(world).Id, others[0].Id] });
            world.Diplomacy.Propose(Own(world), others[1], isKick: false);
            world.Diplomacy.Propose(others[0], others[2], isKick: false);
            return (others[0].Id, others[1].Id);
        });
        var tab = OpenTab();
        var question = (AllianceDiplomacyDeletePopup)client.Open(DetailWindows.AllianceDiplomacyDeletePopup);
        // The order matters for the comparison: own offer, foreign offer, own proposal, foreign
        // proposal. Own ones are withdrawn; a foreign offer is declined, while a foreign proposal
        // is voted against.
        string[] asked =
        [
            .. new[] { ours, theirs }.Select(id => Asked(() => question.Setup(tab.napAndWarOffers.First(offer => offer.otherAlliance!.id == id)))),
            .. tab.alliance!.diplomacy!.union!.inviteProposals!.Select(proposal => Asked(() => question.Setup(proposal!))),
        ];
        Assert.Equal(["Withdraw the proposal", "Decline the proposal", "Withdraw the proposal", "Vote against it"], asked);

        // One popup is reused for all four questions, so its title is read right after each setup,
        // before the next one replaces it.
        string Asked(Action setup)
        {
            setup();
            return question.title;
        }
    }

    [Fact]
    public void An_open_page_shows_what_others_have_answered()
    {
        var other = client.World.With(world =>
        {
            world.State.Relations.Clear();
            world.Diplomacy.Offer(Own(world), Others(world).First(), RelationKind.Pact);
            return Others(world).First().Id;
        });
        var tab = OpenTab();
        Assert.Single(tab.napAndWarOffers);
        // The answer is given in the world behind the client's back, and the test never reopens
        // the page. The forty seconds below leave the page time to refresh itself.
        client.World.With(world => world.Diplomacy.Answer(Others(world).First(), Own(world), accepts: true));
        client.Run(seconds: 40);
        Assert.Empty(tab.napAndWarOffers);
        Assert.Equal(other, Assert.Single(tab.alliance!.diplomacy!.existingRelations!)!.otherAlliance!.id);
    }

    private OwnAllianceDiplomacyTabController OpenTab()
    {
        var window = client.Open(DetailWindows.AllianceInfo);
        var tab = window.SetWindowTab<OwnAllianceDiplomacyTabController>()!;
        client.Run(seconds: 1);
        return tab;
    }

    private static Velmora.LocalWorld.Simulation.Alliance Own(GameWorld world) => world.AllianceOf(world.Human)!;

    /// <summary>
    /// The sequence is lazy and looked up again on each use, so callers that index into it take a
    /// list first.
    /// </summary>
    private static IEnumerable<Velmora.LocalWorld.Simulation.Alliance> Others(GameWorld world) => world.State.Alliances.Where(other => other != Own(world));
}
