/*
 * Tests the popups with which an alliance is run: title, role, rights, notes, removal, invitations
 * and name. The tests open a popup in a headless client, often alter the simulated world behind
 * its back, act on the popup and then read the result from the world, not from the popup alone.
 * Many delay answers or change the members in between, because what a popup saves must not rest on
 * stale or missing data. The client hears of changes in the world only when time runs or when the
 * alliance is fetched again.
 */
using DODezade.UIComponents.Windows;
using DODezade.UIComponents.Windows.AllianceInfo;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Alliances;
using Player = DODezade.Generated.GraphQL.Player;

namespace Velmora.Tests.Client.Social;

public sealed class AllianceMemberTests : IDisposable
{
    private readonly HeadlessClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void A_member_gets_a_title_and_a_role_and_keeps_his_rights()
    {
        var popup = (AllianceEditMemberPopupController)client.Open(DetailWindows.AllianceEditMemberPopup);
        var id = popup.player!.id;
        // Rights and note are set after the popup was opened, so it must be set up again to learn
        // of them.
        World(world =>
        {
            Member(world, id).Rights = AllianceRights.Map | AllianceRights.Invite;
            world.Human.Profile.Notes[id] = "Owes me iron";
        });
        popup.Setup(popup.player);
        // Right after the setup the member is unknown; he comes with the answer during the next
        // second.
        Assert.Null(popup.currentAllianceMember);
        client.Run(seconds: 1);

        popup.title = "Smith";
        popup.SetRole(OwnAllianceMemberSpecialization.DEFENDER);
        client.Wait(popup.Save());

        World(world =>
        {
            var member = Member(world, id);
            // Only title and role were changed, yet the rights and the note are compared too:
            // saving must leave both as they were.
            Assert.Equal(("Smith", MemberRole.Defender, AllianceRights.Map | AllianceRights.Invite), (member.Position, member.Role, member.Rights));
            Assert.Equal("Owes me iron", world.Human.Profile.Notes[id]);
        });
        Assert.False(popup.IsRunning);
    }

    /// <summary>One before him in the list has left meanwhile, so all after that move up.</summary>
    [Fact]
    public void A_title_never_brings_the_rights_of_the_next_member()
    {
        var page = (OwnAllianceProfileTabController)client.Open(DetailWindows.AllianceInfo).SetWindowTab(1)!;
        client.Run(seconds: 1);
        // Three others are needed: the first leaves, the second is edited, and the third moves
        // into his place.
        var others = page.allianceMembers!.Select(static member => member!.player!).Where(static player => player.id != OwnPlayer.Get().id).ToList();
        // The two get different rights, so a mix-up by position would show as Kick where Map
        // belongs.
        World(world => (Member(world, others[1].id).Rights, Member(world, others[2].id).Rights) = (AllianceRights.Map, AllianceRights.Kick));
        var popup = client.Opener.ShowAllianceEditMember(others[1])!;
        client.Run(seconds: 1);
        World(world => world.Leagues.Leave(world.FindPlayer(others[0].id)!));
        // Fetching the alliance again shortens the client's list while the popup is still open on
        // the second member.
        client.Wait(OwnAlliance.PromiseGet(OwnPlayer.Get().alliance!.id));
        client.Run(seconds: 1);

        popup.title = "Smith";
        client.Wait(popup.Save());
        World(world => Assert.Equal(("Smith", AllianceRights.Map), (Member(world, others[1].id).Position, Member(world, others[1].id).Rights)));
    }

    /// <summary>The way from one popup back to the other is shorter than that to the server.</summary>
    [Fact]
    public void Rights_that_were_just_given_are_not_taken_away_with_the_next_title()
    {
        var popup = (AllianceEditMemberPopupController)client.Open(DetailWindows.AllianceEditMemberPopup);
        var id = popup.player!.id;
        popup.EditPermissions();
        client.Run(seconds: 1);
        var rights = (AllianceEditPermissionsPopupController)client.Windows.InstantiatedWindows[DetailWindows.AllianceEditPermissionsPopup];
        rights.SwitchPermissionValue(AllianceEditPermissionsPopupController.AlliancePermission.Diplomacy);
        // From here on answers take a second, so the title can be saved while the client may still
        // know only the old rights.
        client.World.AnswerAfter(seconds: 1);
        rights.Save().Done();
        // Waits only for the popup to close and not for the promise of its saving.
        client.RunUntil(() => !rights.IsRunning);
        popup.title = "Envoy";
        client.Wait(popup.Save());
        World(world => Assert.Equal(("Envoy", AllianceRights.Diplomacy), (Member(world, id).Position, Member(world, id).Rights)));
    }

    [Fact]
    public void A_note_that_has_not_come_yet_is_never_overwritten()
    {
        client.Run(seconds: 1);
        var id = 0;
        // The id is set inside the index, before the note is stored under it, so that it can be
        // used after the lambda.
        World(world => world.Human.Profile.Notes[id = world.AllianceOf(world.Human)!.Members.First(member => member.PlayerId != world.Human.Id).PlayerId] = "Owes me iron");
        client.World.AnswerAfter(seconds: 2);
        // The player is made without fetching him, so his note is still unknown when Save is
        // called at once.
        var popup = client.Opener.OpenWriteNotePopup(Player.GetNoFetch(id))!;
        client.Wait(popup.Save());
        client.Run(seconds: 5);
        // The first save had nothing to go by and must not have written an empty note over this
        // one.
        Assert.Equal("Owes me iron", popup.playerNote);
        popup.playerNote += " and clay";
        client.Wait(popup.Save());
        World(world => Assert.Equal("Owes me iron and clay", world.Human.Profile.Notes[id]));
    }

    [Fact]
    public void Rights_change_when_they_are_saved_and_somebody_can_always_give_them()
    {
        var popup = (AllianceEditPermissionsPopupController)client.Open(DetailWindows.AllianceEditPermissionsPopup);
        var id = popup.currentAllianceMember!.player!.id;
        popup.SwitchPermissionValue(AllianceEditPermissionsPopupController.AlliancePermission.Diplomacy);
        // The switch changes only the popup; the world keeps the old rights until Save.
        World(world => Assert.False(Member(world, id).Rights.HasFlag(AllianceRights.Diplomacy)));
        client.Wait(popup.Save());
        // Saving asks for the members again; that answer must not be taken for the next one.
        client.Run(seconds: 1);
        World(world =>
        {
            Assert.Equal(AllianceRights.Diplomacy, Member(world, id).Rights);
            // With the rights of all others gone, the player is the only one left who can give
            // any.
            foreach (var other in world.AllianceOf(world.Human)!.Members.Where(member => member.PlayerId != world.Human.Id))
                other.Rights = AllianceRights.None;
        });

        popup.Setup(Player.Get(OwnPlayer.Get().id));
        client.Run(seconds: 1);
        // Tries to take this right from the last one who has it. The popup must refuse, so the
        // right is still set afterwards.
        popup.SwitchPermissionValue(AllianceEditPermissionsPopupController.AlliancePermission.AssignToPosition);
        Assert.True(popup.isOnlyOne);
        Assert.True(popup.currentAllianceMember.permissions!.assignToPosition);
    }

    [Theory]
    [InlineData(false, "You are in no alliance.")]
    [InlineData(true, "You have no alliance.")]
    public void Whoever_is_put_out_meanwhile_hears_why_he_can_give_no_rights(bool isGivingThem, string told)
    {
        var page = (OwnAllianceProfileTabController)client.Open(DetailWindows.AllianceInfo).SetWindowTab(1)!;
        client.Run(seconds: 1);
        page.EditMember(page.allianceMembers!.Select(static member => member!.player!).Last(static player => player.id != OwnPlayer.Get().id));
        client.Run(seconds: 1);
        // The two cases differ in when the alliance is lost: with the rights popup open, where
        // saving fails, or before it, where opening it fails. Each has its own message.
        if (isGivingThem)
            client.Tap("alliance_member_rights");
        World(static world => world.Leagues.Leave(world.Human));
        // Waits until the client itself knows that it has no alliance; before that, the tap would
        // be judged by old data.
        client.RunUntil(static () => OwnPlayer.Get().alliance is null);
        client.Tap(isGivingThem ? "profile_save" : "alliance_member_rights");
        client.Program.Find(told);
    }

    [Theory]
    [InlineData(AllianceRights.None, "Soldier", MemberRole.None)]
    [InlineData(AllianceRights.Specialise, "Soldier", MemberRole.Attacker)]
    [InlineData(AllianceRights.Assign, "Smith", MemberRole.None)]
    public void What_a_member_may_not_change_is_off_and_says_why(AllianceRights rights, string title, MemberRole role)
    {
        var id = client.World.With(world =>
        {
            var alliance = world.AllianceOf(world.Human)!;
            alliance.MemberOf(world.Human).Rights = rights;
            var other = alliance.Members.First(member => member.PlayerId != world.Human.Id);
            (other.Position, other.Role) = ("Soldier", MemberRole.None);
            return other.PlayerId;
        });
        // The client must fetch its new rights before the popup opens, as these decide what is
        // switched off.
        client.Wait(OwnAlliance.PromiseGet(OwnPlayer.Get().alliance!.id));
        client.Opener.ShowAllianceEditMember(Player.Get(id));
        client.Run(seconds: 1);
        var why = Translate.DoTranslate("alliance_noRight");
        // Without the right to assign, the reason is already shown beside the title.
        Assert.Equal(rights.HasFlag(AllianceRights.Assign) ? 0 : 1, Told());
        client.Write(0, "Smith");
        // Counted anew, since the reason for the title may be on the screen already and only the
        // increase matters for the role.
        var before = Told();
        client.Program.TapText(Translate.DoTranslate("alliance_role_2"));
        client.Run(seconds: 0.5);
        Assert.Equal(rights.HasFlag(AllianceRights.Specialise) ? before : before + 1, Told());
        client.Tap("profile_save");
        // What was refused must not reach the world either: with no rights at all, the member is
        // still a Soldier without a role.
        World(world => Assert.Equal((title, role), (Member(world, id).Position, Member(world, id).Role)));

        // Counts the running labels on all canvases whose text is exactly the reason.
        int Told() => Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<Label>()).Count(label => label.IsRunning && label.Text == why);
    }

    /// <summary>Only the server knows who leads: a deputy may hold every right, too.</summary>
    [Fact]
    public void Anybody_but_the_leader_can_be_removed_whatever_his_rights_are()
    {
        var (leader, deputy) = client.World.With(static world =>
        {
            var alliance = world.AllianceOf(world.Human)!;
            var others = world.MembersOf(alliance).Where(member => member != world.Human).Take(2).ToList();
            alliance.LeaderId = others[0].Id;
            // All three hold every right, so rights cannot tell the client who the leader is.
            alliance.MemberOf(world.Human).Rights = alliance.MemberOf(others[0]).Rights = alliance.MemberOf(others[1]).Rights = AllianceRights.All;
            return (others[0].Id, others[1].Id);
        });
        client.Wait(OwnAlliance.PromiseGet(OwnPlayer.Get().alliance!.id));
        Remove(leader);
        client.Program.Find("Nobody can send the leader away.");
        Remove(deputy);
        // The leader is still in the alliance and the deputy is out, though their rights were the
        // same.
        World(world => Assert.Equal((true, false), (world.FindPlayer(leader)!.AllianceId is not null, world.FindPlayer(deputy)!.AllianceId is not null)));

        // Goes the whole way by hand: the popup, the button, the password and the confirmation.
        void Remove(int id)
        {
            client.Opener.ShowAllianceEditMember(Player.Get(id));
            client.Run(seconds: 1);
            client.Tap("alliance_remove");
            client.Write(0, client.World.Password);
            client.Agree();
        }
    }

    [Fact]
    public void Removing_a_member_takes_the_right_password()
    {
        var popup = (AllianceKickPlayerPopupController)client.Open(DetailWindows.AllianceKickPlayerPopup);
        var id = popup.player!.id;
        popup.password = "wrong";
        client.Wait(popup.KickPlayer());
        // A wrong password raises the error and empties the field, so it has to be typed again.
        Assert.Equal((true, ""), (popup.hasError, popup.password));
        World(world => Assert.NotNull(world.FindPlayer(id)!.AllianceId));

        // Not everything that fails is the password's fault.
        popup.password = client.World.Password;
        // The fault hits a single answer, as the next try succeeds without clearing it.
        client.World.Faults.AnswerWith(500);
        client.Wait(popup.KickPlayer());
        Assert.False(popup.hasError);

        popup.password = client.World.Password;
        client.Wait(popup.KickPlayer());
        World(world => Assert.Null(world.FindPlayer(id)!.AllianceId));
    }

    [Fact]
    public void The_list_of_invitations_closes_with_the_last_one()
    {
        var popup = (AllianceInvitedPlayersPopupController)client.Open(DetailWindows.AllianceInvitedPlayersPopup);
        // Single makes sure that the one deleted next is also the last.
        var invitation = Assert.Single(popup.alliance!.sentInvitations!);
        client.Wait(popup.DeleteInvitation(invitation.objectId!));
        client.Run(seconds: 1);

        World(world => Assert.Empty(world.AllianceOf(world.Human)!.Invitations));
        Assert.False(popup.IsRunning);
    }

    [Fact]
    public void An_alliance_gets_a_new_name_but_not_that_of_another()
    {
        var popup = (AllianceNameEditPopupController)client.Open(DetailWindows.AllianceNameEdit);
        var taken = "";
        World(world => taken = world.State.Alliances.First(other => other != world.AllianceOf(world.Human)).Name);
        popup.allianceName = taken;
        client.Wait(popup.SaveChanges());
        // A taken name leaves the popup open, so that another can be tried in it.
        Assert.True(popup.IsRunning);

        (popup.allianceName, popup.allianceTag) = ("Copper Kettle", "KETTL");
        client.Wait(popup.SaveChanges());
        World(world => Assert.Equal(("Copper Kettle", "KETTL"), (world.AllianceOf(world.Human)!.Name, world.AllianceOf(world.Human)!.Tag)));
    }

    /// <summary>
    /// Searches only the player's own alliance and throws when nobody there has this id, so it also
    /// checks that he is still a member.
    /// </summary>
    private static Velmora.LocalWorld.Simulation.Alliances.AllianceMember Member(GameWorld world, int id) => world.AllianceOf(world.Human)!.Members.First(member => member.PlayerId == id);

    /// <summary>
    /// For looks and changes that give nothing back; tests that need a value call With directly.
    /// </summary>
    private void World(Action<GameWorld> look) => client.World.With(look);
}
