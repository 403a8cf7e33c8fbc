/*
 * Plays orders that touch alliance membership through a headless client: answering, sending and
 * withdrawing invitations, editing or removing a member, leaving, and giving resources. A test
 * first shapes the simulated world directly through client.World.With, then opens a window, lets
 * it run for a moment and taps buttons by their text key. The outcome is mostly read back from the
 * world rather than from the screen. Because changes made in the world go past the client,
 * OwnPlayer.PromiseGet is awaited before a window that depends on them is opened.
 */
using DODezade.UIComponents.Windows.AllianceInfo;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Alliances;

namespace Velmora.Tests.Client.Social;

/// <summary>Each order of a guest and of a member of an alliance, as he gives it with a finger.</summary>
public sealed class AllianceOrdersTests : IDisposable
{
    /// <summary>
    /// xUnit creates the class anew for each case, so no case sees the world that another has
    /// changed.
    /// </summary>
    private readonly HeadlessClient client = new();

    public void Dispose() => client.Dispose();

    [Theory]
    [InlineData("embassy_acceptInvite", "embassy_acceptInvite", true)]
    [InlineData("embassy_acceptInvite", "embassy_declineInvite", false)]
    [InlineData("embassy_declineInvite", null, false)]
    public void The_second_of_two_invitations_is_answered(string button, string? next, bool joins)
    {
        var hosts = client.World.With(static world =>
        {
            // The player starts in an alliance. He has to be out of it, or the null that is
            // expected after declining could not hold.
            world.Leagues.Leave(world.Human);
            var hosts = world.State.Alliances.Where(world.Leagues.HasRoom).Take(2).ToArray();
            foreach (var host in hosts)
                world.Leagues.Invite(world.FindPlayer(host.LeaderId)!, world.Human);
            return hosts.Select(static host => host.Name).ToArray();
        });
        // The world was changed behind the client's back, so its own player is fetched again
        // before the embassy is drawn.
        client.Wait(OwnPlayer.PromiseGet());
        client.Open(DetailWindows.Embassy).SetWindowTab(1);
        client.Run(seconds: 1);
        // Counting starts at zero: 1 is the second invitation, the one of hosts[1].
        client.Tap(button, which: 1);
        // Accepting in the list brings up a question with its own accept and decline, hence a
        // second tap. Declining in the list is final, hence null.
        if (next is not null)
            client.Tap(next);
        client.World.With(world =>
        {
            Assert.Equal(joins ? hosts[1] : null, world.AllianceOf(world.Human)?.Name);
            // In each of the three cases the answered invitation is gone and the one of hosts[0]
            // is untouched. A mix-up of the rows would leave hosts[1] here instead.
            Assert.Equal([hosts[0]], world.State.Alliances.Where(host => host.Invitations.Exists(guest => guest.PlayerId == world.Human.Id)).Select(static host => host.Name));
        });
    }

    [Theory]
    [InlineData("embassy_acceptInvite")]
    [InlineData("embassy_declineInvite")]
    public void An_invitation_that_was_withdrawn_meanwhile_is_asked_about_no_more(string answer)
    {
        client.World.With(static world =>
        {
            world.Leagues.Leave(world.Human);
            var host = world.State.Alliances.First(world.Leagues.HasRoom);
            world.Leagues.Invite(world.FindPlayer(host.LeaderId)!, world.Human);
        });
        client.Wait(OwnPlayer.PromiseGet());
        client.Open(DetailWindows.Embassy).SetWindowTab(1);
        client.Run(seconds: 1);
        client.Tap("embassy_acceptInvite");
        // The question is already open when the invitation vanishes from the world, and the client
        // is not told. Either answer then refers to something that no longer exists.
        client.World.With(static world => world.State.Alliances.ForEach(static host => host.Invitations.Clear()));
        client.Tap(answer);
        client.Run(seconds: 1);
        // The last open window is the topmost. If it is the embassy, the question has closed in
        // spite of the failed answer.
        Assert.Equal(DetailWindows.Embassy, client.Windows.OpenWindows[^1].WindowID);
    }

    [Fact]
    public void Whoever_was_found_is_invited()
    {
        var (id, name) = client.World.With(static world =>
        {
            // Invitations that the world came with would spoil the comparison with exactly one id.
            Own(world).Invitations.Clear();
            // A player without any alliance qualifies too, since null differs from the id. The
            // name is used as the search text and has to be longer than three characters.
            var guest = world.State.Players.Last(player => player.AllianceId != Own(world).Id && player.Name.Length > 3);
            return (guest.Id, guest.Name);
        });
        client.Open(DetailWindows.AllianceInfo).SetWindowTab<OwnAllianceProfileTabController>();
        client.Run(seconds: 1);
        client.Tap("alliance_invite");
        client.Search(name);
        Assert.Equal([id], client.World.With(static world => Own(world).Invitations.Select(static guest => guest.PlayerId).ToArray()));
    }

    [Fact]
    public void The_second_of_two_guests_is_invited_no_more()
    {
        var guests = client.World.With(static world =>
        {
            var own = Own(world);
            own.Invitations.Clear();
            var guests = world.State.Players.Where(player => player.AllianceId != own.Id).Take(2).ToArray();
            // The invitations are put straight into the state, so their order is known: guests[0]
            // first, guests[1] second.
            foreach (var guest in guests)
                own.Invitations.Add(new(world.NextId(), guest.Id, world.Human.Id));
            return guests.Select(static guest => guest.Id).ToArray();
        });
        client.Open(DetailWindows.AllianceInfo).SetWindowTab<OwnAllianceProfileTabController>();
        client.Run(seconds: 1);
        // The number is part of the label, so this also fails if the client counts anything but
        // the two guests.
        client.Program.TapText("Invited 2");
        client.Run(seconds: 1);
        client.Tap("alliance_withdrawInvitation", which: 1);
        Assert.Equal([guests[0]], client.World.With(static world => Own(world).Invitations.Select(static guest => guest.PlayerId).ToArray()));
    }

    [Fact]
    public void A_member_gets_a_role_a_title_and_the_rights_that_are_ticked()
    {
        var popup = (AllianceEditMemberPopupController)client.Open(DetailWindows.AllianceEditMemberPopup);
        // Forum is given beforehand and is missing from the rights expected at the end. Ticking
        // must therefore be able to take a right away as well as give one: four ticks, three
        // rights left.
        client.World.With(world => Member(world, popup.player!.id).Rights = AllianceRights.Forum);
        client.Program.TapText(Translate.DoTranslate("alliance_role_2"));
        client.Write(0, "Smith");
        client.Tap("alliance_member_rights");
        foreach (var right in (int[])[1, 4, 6, 7])
            client.Tick(Translate.DoTranslate($"alliance_right_{right}"));
        // The rights were opened from within the popup, so it takes two saves before the world is
        // read.
        client.Tap("profile_save");
        client.Tap("profile_save");
        client.World.With(world =>
        {
            var member = Member(world, popup.player!.id);
            Assert.Equal(("Smith", MemberRole.Attacker, AllianceRights.Kick | AllianceRights.Message | AllianceRights.Map), (member.Position, member.Role, member.Rights));
        });
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_last_of_four_members_is_removed(bool leads)
    {
        // In this case the member to be removed is also the leader, so the leadership has to pass
        // to someone who stays.
        if (leads)
            client.World.With(static world => Own(world).LeaderId = world.MembersOf(Own(world)).Last().Id);
        var page = client.Open(DetailWindows.AllianceInfo).SetWindowTab<OwnAllianceProfileTabController>()!;
        client.Run(seconds: 1);
        // The ids are copied now, because the page's own list may change once the member is gone.
        var members = page.allianceMembers!.Select(static member => member!.player!.id).ToList();
        // Index 3 is the fourth row. It matches SkipLast(1) below only while the alliance has
        // exactly four members.
        client.Tap("alliance_member", which: 3);
        client.Tap("alliance_remove");
        client.Write(0, client.World.Password);
        client.Agree();
        // Both sides are sorted, since the page and the world need not list members in the same
        // order.
        Assert.Equal(members.SkipLast(1).Order(), client.World.With(static world => world.MembersOf(Own(world)).Select(static member => member.Id).Order().ToArray()));
        Assert.Contains(client.World.With(static world => Own(world).LeaderId), members.SkipLast(1));
    }

    [Fact]
    public void The_player_leaves()
    {
        client.Open(DetailWindows.Embassy).SetWindowTab(1);
        client.Run(seconds: 1);
        client.Tap("embassy_ConfirmLeaveAlliance");
        client.Write(0, client.World.Password);
        client.Agree();
        Assert.Null(client.World.With(static world => world.Human.AllianceId));
    }

    [Fact]
    public void A_gift_leaves_the_village_and_counts_for_the_bonus_that_was_tapped()
    {
        client.World.With(static world => world.Human.Gold = 0);
        client.Open(DetailWindows.AllianceInfo).SetWindowTab<OwnAllianceGeneralTabController>();
        client.Run(seconds: 1);
        // Goods copies both arrays with ToArray, so the gift cannot change what was noted before
        // it.
        var before = Goods();
        client.Program.TapText(Translate.DoTranslate("alliance_bonus_smithy"));
        client.Run(seconds: 1);
        // The four fields get 50, 100, 150 and 200, all different, so that swapped resources would
        // show.
        for (var resource = 0; resource < 4; resource++)
            client.Write(resource, $"{(resource + 1) * 50}");
        client.Tap("alliance_giveNow");
        var after = Goods();
        // 50 + 100 + 150 + 200 = 500, all of it for the tapped bonus at index 2. The stock below
        // is compared in steps of 50: if 100 left and 7 grew back, 93 / 50 rounds to 2, which is
        // 100 again.
        Assert.Equal([0, 0, 500, 0], after.Given.Zip(before.Given, static (now, then) => now - then));
        // The fields go on meanwhile.
        Assert.Equal([50, 100, 150, 200], after.Stock.Zip(before.Stock, static (now, then) => Math.Round((then - now) / 50) * 50));

        (long[] Given, double[] Stock) Goods() => client.World.With(static world =>
            (Own(world).Donated.ToArray(), world.FindVillage(world.Human.CurrentVillageId)!.Stock.ToArray()));
    }

    /// <summary>
    /// Looked up anew at each call, so it follows a change of alliance. It needs the player to be
    /// in one.
    /// </summary>
    private static Velmora.LocalWorld.Simulation.Alliance Own(GameWorld world) => world.AllianceOf(world.Human)!;

    /// <summary>
    /// First throws if the player is not a member, which ends the test at once.
    /// </summary>
    private static Velmora.LocalWorld.Simulation.Alliances.AllianceMember Member(GameWorld world, int player) => Own(world).Members.First(member => member.PlayerId == player);
}
