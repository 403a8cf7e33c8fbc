/*
 * Gives diplomacy orders by tapping the buttons of the alliance window and checks the relations
 * and unions they leave in the simulated world. The constructor empties both lists and remembers
 * two other alliances, so a test finds only what it adds itself. Offers and unions are added
 * before OpenPage shows the diplomacy tab; Tap, Choose and Agree then give the order. Own, Name
 * and Names turn ids into the words own, first and second, which keeps the expected union strings
 * free of ids.
 */
using DODezade.UIComponents.Windows.AllianceInfo;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Alliances;

namespace Velmora.Tests.Client.Social;

/// <summary>Each order between alliances, as its leader gives it with a finger.</summary>
public sealed class DiplomacyOrdersTests : IDisposable
{
    private readonly HeadlessClient client;
    /// <summary>
    /// Ids of two alliances other than the player's, set by the callback in the constructor before
    /// a test body runs.
    /// </summary>
    private int first, second;

    public DiplomacyOrdersTests()
    {
        client = new(world =>
        {
            // The world must hold at least two other alliances, otherwise the indexing below
            // throws.
            var others = world.State.Alliances.Where(other => other != Own(world)).ToList();
            (first, second) = (others[0].Id, others[1].Id);
            // Clearing relations and unions lets a test expect exactly one relation, or compare
            // the whole list, without seeded entries getting in the way.
            world.State.Relations.Clear();
            world.State.Unions.Clear();
        });
    }

    public void Dispose() => client.Dispose();

    /// <param name="isOurs">The own alliance has offered it.</param>
    [Theory]
    [InlineData(false, "alliance_diplomacy_accept", "True")]
    [InlineData(false, "alliance_diplomacy_decline", "")]
    [InlineData(true, "alliance_diplomacy_withdraw", "")]
    public void A_truce_on_offer(bool isOurs, string button, string left)
    {
        // IsAccepted is not set, so the relation starts as an open offer. FromId is the alliance
        // that made it, which decides whether the page offers to withdraw it or to answer it.
        client.World.With(world => world.State.Relations.Add(new()
        {
            Id = world.NextId(),
            Kind = RelationKind.Pact,
            FromId = isOurs ? Own(world).Id : first,
            ToId = isOurs ? first : Own(world).Id,
            Since = world.Now,
        }));
        OpenPage();
        client.Tap(button);
        // Accepting takes effect at once, while declining and withdrawing ask for confirmation
        // first. Those are the rows that expect nothing to be left.
        if (left.Length == 0)
            client.Agree();
        // An accepted relation gives "True" and a removed one an empty string. An offer that was
        // still open would give "False" and fail every row.
        Assert.Equal(left, client.World.With(static world => string.Join(' ', world.State.Relations.Select(static relation => relation.IsAccepted))));
    }

    /// <summary>
    /// A truce starts unaccepted because the other side has to answer, whereas a war holds from the
    /// moment it is declared.
    /// </summary>
    [Theory]
    [InlineData("alliance_diplomacy_type2", RelationKind.Pact, false)]
    [InlineData("alliance_diplomacy_type3", RelationKind.War, true)]
    public void A_truce_is_offered_and_a_war_declared(string kind, RelationKind expected, bool isAccepted)
    {
        OpenPage();
        client.Tap("alliance_diplomacy_send_new");
        client.Program.TapText(Translate.DoTranslate("search_select_alliance"));
        Choose(second);
        client.Program.TapText(Translate.DoTranslate(kind));
        client.Agree();
        client.World.With(world =>
        {
            var relation = Assert.Single(world.State.Relations);
            Assert.Equal((Own(world).Id, second, expected, isAccepted), (relation.FromId, relation.ToId, relation.Kind, relation.IsAccepted));
        });
    }

    [Fact]
    public void Nobody_deals_with_his_own_alliance()
    {
        OpenPage();
        client.Tap("alliance_diplomacy_send_new");
        client.Program.TapText(Translate.DoTranslate("search_select_alliance"));
        var own = client.World.With(static world => Own(world).Name);
        // The name is typed and tapped by hand, since the search itself does offer the own
        // alliance. It is the choice that must be turned down, with a notice and a disabled main
        // button.
        client.Write(0, own);
        client.Run(seconds: 2);
        client.Program.TapText(own);
        client.Run(seconds: 1);
        client.Program.Find(Translate.DoTranslate("alliance_diplomacy_own"));
        Assert.False(client.Shown<Screens.Kit.Button>().Single(static button => button.Kind == Screens.Kit.ButtonKind.Main).Interactable);
    }

    /// <summary>
    /// Each value selects both the union that The_union starts from and the buttons it taps. The
    /// enum is public because a public test method takes it as a parameter.
    /// </summary>
    public enum Step
    {
        Invite,
        ApproveGuest,
        WithdrawGuest,
        ApproveKick,
        VoteOut,
        Leave,
        AcceptInvitation,
        RefuseInvitation,
    }

    /// <summary>What the union of the own alliance and the first other one is after each order.</summary>
    [Theory]
    [InlineData(Step.Invite, "own first; guest second: own")]
    [InlineData(Step.ApproveGuest, "own first; guest second: first own")]
    [InlineData(Step.WithdrawGuest, "own first")]
    [InlineData(Step.VoteOut, "own first second; out second: own")]
    [InlineData(Step.ApproveKick, "own first")]
    [InlineData(Step.Leave, "first second")]
    [InlineData(Step.AcceptInvitation, "first second own")]
    [InlineData(Step.RefuseInvitation, "first second")]
    public void The_union(Step step, string after)
    {
        // The start depends on the step: the own alliance is outside the union for invitations,
        // all three are members for votes and leaving, otherwise own and first are. ApproveGuest,
        // for example, starts as "own first; guest second: first" and gains the own vote. The
        // guest is still no member then, as he has not accepted. ApproveKick needs only the own
        // vote on top of the first one to remove second.
        client.World.With(world => world.State.Unions.Add(new()
        {
            Id = world.NextId(),
            Members = step switch
            {
                Step.AcceptInvitation or Step.RefuseInvitation => [first, second],
                Step.VoteOut or Step.ApproveKick or Step.Leave => [Own(world).Id, first, second],
                _ => [Own(world).Id, first],
            },
            Proposals = step switch
            {
                Step.AcceptInvitation or Step.RefuseInvitation => [new() { InitiatorId = first, SubjectId = Own(world).Id, ApprovedBy = [first, second] }],
                Step.ApproveGuest or Step.WithdrawGuest => [new() { InitiatorId = first, SubjectId = second, ApprovedBy = [first] }],
                Step.ApproveKick => [new() { IsKick = true, InitiatorId = first, SubjectId = second, ApprovedBy = [first] }],
                _ => [],
            },
        }));
        OpenPage().SetSubTab(OwnAllianceDiplomacyTabController.SubTab.Union);
        client.Run(seconds: 0.3);
        switch (step)
        {
            case Step.Invite:
                client.Tap("alliance_union_add");
                Choose(second);
                client.Agree();
                break;
            // One accept button serves all three cases, and none of them asks for confirmation.
            case Step.ApproveGuest or Step.ApproveKick or Step.AcceptInvitation:
                client.Tap("alliance_diplomacy_accept");
                break;
            case Step.WithdrawGuest or Step.RefuseInvitation:
                client.Tap("alliance_diplomacy_decline");
                client.Agree();
                break;
            case Step.VoteOut:
                // The vote buttons share one name. The expected result votes out second, so which:
                // 1 takes the later of them, counting from zero.
                client.Tap("alliance_diplomacy_deleteTitle_ConfederacyKickVote", which: 1);
                client.Agree();
                break;
            case Step.Leave:
                client.Tap("alliance_union_leave");
                client.Agree();
                break;
        }

        // Writes each union as its members followed by its proposals, for example "own first
        // second; out second: own". Prepend puts the members in front, and the names after the
        // colon are those who have approved.
        Assert.Equal(after, client.World.With(world => string.Join("; ", world.State.Unions.Select(union => string.Join("; ", union.Proposals
            .Select(proposal => $"{(proposal.IsKick ? "out" : "guest")} {Name(world, proposal.SubjectId)}: {Names(world, proposal.ApprovedBy)}").Prepend(Names(world, union.Members)))))));
    }

    /// <summary>
    /// The player must belong to an alliance; the null case is ruled out by assertion, not handled.
    /// </summary>
    private static Velmora.LocalWorld.Simulation.Alliance Own(GameWorld world) => world.AllianceOf(world.Human)!;

    private string Names(GameWorld world, IEnumerable<int> alliances) => string.Join(' ', alliances.Select(id => Name(world, id)));

    /// <summary>
    /// Any id that is neither own nor first is called second, which holds as long as tests put only
    /// these three alliances into a union.
    /// </summary>
    private string Name(GameWorld world, int alliance) => alliance == Own(world).Id ? "own" : alliance == first ? "first" : "second";

    /// <summary>
    /// Runs a second after switching tabs so that the page has its data before buttons are looked
    /// for.
    /// </summary>
    private OwnAllianceDiplomacyTabController OpenPage()
    {
        var page = client.Open(DetailWindows.AllianceInfo).SetWindowTab<OwnAllianceDiplomacyTabController>()!;
        client.Run(seconds: 1);
        return page;
    }

    /// <summary>
    /// The search works by name, so the id is turned into one first. The id has to exist in the
    /// world.
    /// </summary>
    private void Choose(int alliance) => client.Search(client.World.With(world => world.State.Alliances.Find(other => other.Id == alliance)!.Name));
}
