using Velmora.LocalWorld;
using Velmora.LocalWorld.Simulation;
using Velmora.LocalWorld.Simulation.Alliances;
using Velmora.LocalWorld.Simulation.Reports;

namespace Velmora.Tests.World.Server;

public sealed class SocialTests : IDisposable
{
    private readonly WorldServer world = TurnedWorld.Start(settings: new WorldSettings { Size = 101 });
    private readonly Visitor visitor;

    public SocialTests() => visitor = Visitor.LoggedIn(world);

    [Fact]
    public void Whoever_writes_to_a_neighbour_gets_an_answer()
    {
        var friend = world.With(it => it.State.Players[5].Name);
        Assert.Equal(200, visitor.Post("message/send", new { recipients = new[] { friend }, subject = "RE^2: RE: Peace <3", message = "Shall we?" }).Status);
        Assert.Equal("Nobody here is called Nobody.", visitor.Post("message/send", new { recipients = new[] { "Nobody" }, subject = "a", message = "b" }).Message);

        world.Clock.Advance(300);
        visitor.Login(world.Password);
        var answer = visitor.Ask("ownPlayer { messages { unreadAmount incoming(first: 20, filter: {state:[UNREAD],}) { edges { node { id subject senderData { name } } } } } }").GetProperty("messages");
        var letter = answer.GetProperty("incoming").GetProperty("edges").EnumerateArray().Select(edge => edge.GetProperty("node"))
            .Single(node => node.GetProperty("subject").GetString()!.StartsWith("RE:", StringComparison.Ordinal));
        Assert.Equal(friend, letter.GetProperty("senderData").GetProperty("name").GetString());
        Assert.Equal("RE: Peace &lt;3", letter.GetProperty("subject").GetString());

        var unread = answer.GetProperty("unreadAmount").GetInt32();
        var id = new[] { letter.GetProperty("id").GetInt32() };
        visitor.Post("message/mark", new { id, mark = "read" });
        Assert.Equal(unread - 1, visitor.Ask("ownPlayer { messages { unreadAmount } }").GetProperty("messages").GetProperty("unreadAmount").GetInt32());
        visitor.Send("DELETE", "api/message", new { id });
        Assert.Equal(400, visitor.Query($"{{ message(id: {id[0]}) {{ id }} }}").Json.TryGetProperty("errors", out _) ? 400 : 200);
    }

    [Fact]
    public void Nothing_comes_from_somebody_who_is_ignored()
    {
        var (id, name) = world.With(it => (it.State.Players[5].Id, it.State.Players[5].Name));
        visitor.Post("player/ignore", new { playerId = id, ignore = true });
        Assert.Equal(200, visitor.Post("message/send", new { recipients = new[] { name }, subject = "Peace", message = "Shall we?" }).Status);
        world.Clock.Advance(3600);
        visitor.Login(world.Password);
        Assert.True(world.With(it => it.State.Letters.Exists(letter => letter.RecipientId == id && letter.IsAnswered)));
        Assert.False(world.With(it => it.State.Letters.Exists(letter => letter.SenderId == id)));
    }

    /// <summary>In an older world, the list of what is told may be full of one kind.</summary>
    [Fact]
    public void What_happens_all_the_time_pushes_out_nothing_that_is_rare()
    {
        world.With(static it =>
        {
            var (me, other) = (it.Human, it.State.Players[9]);
            it.State.Happenings.Clear();
            for (var i = 0; i < 400; i++)
                it.State.Happenings.Add(new() { Id = it.NextId(), Kind = HappeningKind.Founded, CellId = 1, ActiveId = other.Id });
            it.Gossip.Tell(HappeningKind.Attacked, 1, me);
            for (var i = 0; i < 300; i++)
                it.Gossip.Tell(HappeningKind.Attacked, 1, other);
            it.Gossip.Tell(HappeningKind.Joined, 1, me);
            Assert.Equal([(HappeningKind.Attacked, me.Id, 1), (HappeningKind.Attacked, other.Id, 200), (HappeningKind.Founded, other.Id, 199), (HappeningKind.Joined, me.Id, 1)],
                it.State.Happenings.GroupBy(static told => (told.Kind, told.ActiveId)).Select(static group => (group.Key.Kind, group.Key.ActiveId, group.Count())).Order());

            it.State.Reports.Clear();
            Report(it, ReportKind.Raid, other.Id, times: 1);
            Report(it, ReportKind.Raid, me.Id, times: 700);
            Report(it, ReportKind.TraderArrived, me.Id, times: 700);
            Report(it, ReportKind.Raid, other.Id, times: 1);
            Assert.Equal((2, 449, 449), (
                it.State.Reports.Count(report => report.Battle?.Attacker.PlayerId == other.Id), it.State.Reports.Count(report => report.Battle?.Attacker.PlayerId == me.Id),
                it.State.Reports.Count(static report => report.Battle is null)));

            // Only what he has thrown away himself goes before that.
            it.State.Reports[0].Status = ReportStatus.Discarded;
            Report(it, ReportKind.TraderArrived, me.Id, times: 1);
            Assert.Equal((0, 449, 450), (
                it.State.Reports.Count(static report => report.Status == ReportStatus.Discarded), it.State.Reports.Count(report => report.Battle?.Attacker.PlayerId == me.Id),
                it.State.Reports.Count(static report => report.Battle is null)));
        });

        static void Report(GameWorld it, ReportKind kind, int attacker, int times)
        {
            for (var i = 0; i < times; i++)
                it.Archive.Add(it.Human, kind, icon: 1, "", report => report.Battle = kind == ReportKind.Raid ? new() { Attacker = { PlayerId = attacker } } : null);
        }
    }

    [Fact]
    public void A_place_tells_what_happened_around_it_and_not_far_away()
    {
        var (x, y, cell) = world.With(it =>
        {
            var home = it.VillagesOf(it.Human).First();
            it.State.Happenings.Clear();
            it.Gossip.Tell(HappeningKind.TookOasis, it.Terrain[home.X + 3, home.Y].Id, it.Human);
            it.Gossip.Tell(HappeningKind.TookOasis, it.Terrain[home.X + 40, home.Y].Id, it.Human);
            return (home.X, home.Y, it.Terrain[home.X + 3, home.Y].Id);
        });
        var told = visitor.Ask($"mapReports(coordinates: {{x:{x},y:{y}}}, count: 5) {{ surroundingReports {{ cellId }} }}").GetProperty("surroundingReports");
        Assert.Equal(cell, Assert.Single(told.EnumerateArray()).GetProperty("cellId").GetInt32());
    }

    [Fact]
    public void Alliances_are_left_with_a_password_and_founded_with_a_free_name()
    {
        Assert.Equal(400, visitor.Post("alliance/quit", new { action = "alliance", password = "wrong" }).Status);
        Assert.Equal(200, visitor.Post("alliance/quit", new { action = "alliance", password = world.Password }).Status);
        world.With(it => it.State.Villages.ForEach(village => village.Buildings.ForEach(building => building.Level = building.Type == 18 ? 1 : building.Level)));
        Assert.Equal("Founding an alliance takes an embassy at level 3.", visitor.Post("alliance", new { action = "alliance", name = "New Dawn", tag = "DAWN" }).Message);

        var taken = world.With(it =>
        {
            it.State.Villages[0].Buildings.Find(building => building.Type == 18)!.Level = 3;
            return it.State.Alliances[0].Tag;
        });
        var refused = visitor.Post("alliance", new { action = "alliance", name = "New Dawn", tag = taken });
        Assert.Equal("Another alliance has this tag.", refused.Json.GetProperty("details").GetProperty("tag").GetString());
        Assert.Equal(200, visitor.Post("alliance", new { action = "alliance", name = "New Dawn", tag = "DAWN" }).Status);

        var alliance = visitor.Ask("ownPlayer { alliance { id tag myPermissions { kickPlayer } events(first: 5) { totalCount } } }").GetProperty("alliance");
        Assert.Equal(("DAWN", true, 1), (alliance.GetProperty("tag").GetString(), alliance.GetProperty("myPermissions").GetProperty("kickPlayer").GetBoolean(), alliance.GetProperty("events").GetProperty("totalCount").GetInt32()));
    }

    [Fact]
    public void Whoever_has_no_alliance_and_writes_to_a_leader_is_invited()
    {
        var (id, leader) = world.With(it =>
        {
            it.Leagues.Leave(it.Human);
            var alliance = it.State.Alliances.First(alliance => it.MembersOf(alliance).Count() < it.Leagues.RoomIn(alliance));
            return (alliance.Id, it.FindPlayer(alliance.LeaderId)!.Name);
        });
        visitor.Post("message/send", new { recipients = new[] { leader }, subject = "Peace", message = "May I join you?" });
        world.Clock.Advance(3600);
        visitor.Login(world.Password);
        Assert.True(world.With(it => it.State.Alliances.Find(alliance => alliance.Id == id)!.Invitations.Exists(invitation => invitation.PlayerId == it.Human.Id)));
    }

    [Fact]
    public void Whoever_joins_a_neighbours_alliance_can_write_to_all_of_it()
    {
        var invitation = world.With(static it =>
        {
            it.Leagues.Leave(it.Human);
            var alliance = it.State.Alliances.First(it.Leagues.HasRoom);
            it.Leagues.Invite(it.FindPlayer(alliance.LeaderId)!, it.Human);
            return alliance.Invitations[^1].Id;
        });
        Assert.Equal(200, visitor.Post("alliance/invitation/accept", new { id = invitation }).Status);
        Assert.True(visitor.Ask("ownPlayer { alliance { myPermissions { IGM } } }").GetProperty("alliance").GetProperty("myPermissions").GetProperty("IGM").GetBoolean());
        Assert.Equal(200, visitor.Post("message/send", new { recipients = new[] { "[ally]" }, subject = "I need shields", message = "They are coming." }).Status);
    }

    [Fact]
    public void A_note_to_oneself_is_kept_on_either_side_and_nobody_answers_it()
    {
        var name = world.With(static it => it.Human.Name);
        Assert.Equal(200, visitor.Post("message/send", new { recipients = new[] { name }, subject = "Plans", message = "Horses first." }).Status);
        world.Clock.Advance(86_400);
        visitor.Login(world.Password);
        var (received, sent) = world.With(static it => (it.Post.To(it.Human).Single(IsNote), it.Post.From(it.Human).Single(IsNote)));
        Assert.False(received.IsRead);
        visitor.Post("message/archive", new { id = new[] { received.Id } });
        visitor.Send("DELETE", "api/message", new { id = new[] { sent.Id } });
        Assert.Equal((1, 0), world.With(static it => (it.Post.To(it.Human).Count(IsNote), it.Post.From(it.Human).Count(IsNote))));

        static bool IsNote(LocalWorld.Simulation.Mail.Letter letter) => letter.SenderId == letter.RecipientId;
    }

    /// <summary>500 letters are kept, and whatever is archived.</summary>
    [Fact]
    public void Archived_letters_stay_and_deleted_ones_go_first()
    {
        var ids = world.With(static it =>
        {
            it.State.Letters.Clear();
            for (var i = 0; i < 4; i++)
                it.Post.Warn("won", ("winner", "Maren"), ("village", "Ashford"));
            return it.State.Letters.Select(static letter => letter.Id).Order().ToList();
        });
        visitor.Post("message/archive", new { id = new[] { ids[0], ids[2] } });
        visitor.Send("DELETE", "api/message", new { id = new[] { ids[2], ids[3] } });
        Assert.Equal(ids, Write(497));
        Assert.Equal([ids[0], ids[1]], Write(2));
        Assert.Equal([ids[0]], Write(1));
        Assert.Equal([ids[0]], Write(500));

        List<int> Write(int more) => world.With(it =>
        {
            for (var i = 0; i < more; i++)
                it.Post.Warn("won", ("winner", "Maren"), ("village", "Ashford"));
            return it.State.Letters.Select(static letter => letter.Id).Where(ids.Contains).Order().ToList();
        });
    }

    [Fact]
    public void Whom_the_player_invites_comes_if_he_is_alone_and_else_says_no()
    {
        var (own, single, leader) = world.With(it =>
        {
            var alliance = it.AllianceOf(it.Human)!;
            alliance.LeaderId = it.Human.Id;
            alliance.MemberOf(it.Human).Rights = AllianceRights.All;
            it.VillagesOf(it.Human).First().Buildings.Find(building => building.Type == 18)!.Level = 10;
            var other = it.State.Alliances.First(other => other != alliance && it.MembersOf(other).Count() > 1);
            var member = it.MembersOf(other).First(member => member.Id != other.LeaderId && it.VillagesOf(member).Any(village => village.LevelOf(18) > 0));
            it.Leagues.Leave(member);
            return (alliance.Id, member.Id, other.LeaderId);
        });
        Assert.Equal(200, visitor.Post("alliance/invite", new { playerId = single }).Status);
        Assert.Equal(200, visitor.Post("alliance/invite", new { playerId = leader }).Status);

        world.Clock.Advance(1200);
        visitor.Login(world.Password);
        world.With(it =>
        {
            Assert.Equal(own, it.FindPlayer(single)!.AllianceId);
            Assert.NotEqual(own, it.FindPlayer(leader)!.AllianceId);
            Assert.DoesNotContain(it.AllianceOf(it.Human)!.Invitations, invitation => invitation.PlayerId == single || invitation.PlayerId == leader);
            Assert.Equal([("declined", leader), ("joined", single)], it.Post.To(it.Human).Take(2).Select(static letter => (letter.Occasion, letter.SenderId)));
        });
    }

    [Fact]
    public void Whoever_would_no_longer_know_everybody_in_an_alliance_says_so()
    {
        var guest = world.With(static it =>
        {
            var alliance = it.AllianceOf(it.Human)!;
            (alliance.LeaderId, alliance.MemberOf(it.Human).Rights) = (it.Human.Id, AllianceRights.All);
            it.VillagesOf(it.Human).First().Buildings.Find(static building => building.Type == 18)!.Level = 10;
            foreach (var stranger in it.State.Players.Where(player => player.AllianceId != alliance.Id && it.State.Alliances.TrueForAll(other => other.LeaderId != player.Id)).Take(15 - it.MembersOf(alliance).Count()).ToList())
                stranger.AllianceId = alliance.Id;
            var last = it.MembersOf(alliance).Last();
            last.AllianceId = null;
            Assert.Equal(14, it.MembersOf(alliance).Count());
            return last.Id;
        });
        Assert.Equal(200, visitor.Post("alliance/invite", new { playerId = guest }).Status);
        world.Clock.Advance(1200);
        world.With(it =>
        {
            Assert.DoesNotContain(it.AllianceOf(it.Human)!.Invitations, invitation => invitation.PlayerId == guest);
            var letter = it.Post.To(it.Human).First(letter => letter.SenderId == guest);
            Assert.Equal("crowded", letter.Occasion);
            Assert.Contains("14", letter.Text, StringComparison.Ordinal);
        });
    }

    [Fact]
    public void A_right_password_is_never_called_wrong()
    {
        var stranger = world.With(it =>
        {
            var alliance = it.AllianceOf(it.Human)!;
            (alliance.MemberOf(it.Human).Rights, alliance.MemberOf(it.Human).JoinedAt) = (AllianceRights.All, it.Now);
            alliance.LeaderId = it.MembersOf(alliance).First(member => member != it.Human).Id;
            return it.State.Players.First(player => player.AllianceId != alliance.Id).Id;
        });
        var kicked = visitor.Post("alliance/kick-player", new { playerId = stranger, password = world.Password });
        Assert.Equal((409, "This player cannot be sent away."), (kicked.Status, kicked.Message));

        var left = visitor.Post("alliance/quit", new { action = "alliance", password = world.Password });
        Assert.Equal((409, "Whoever joins an alliance stays for 24 hours."), (left.Status, left.Message));
        world.Clock.Advance(24 * 3600);
        visitor.Login(world.Password);
        Assert.Equal(200, visitor.Post("alliance/quit", new { action = "alliance", password = world.Password }).Status);
    }

    [Fact]
    public void Gifts_raise_a_bonus_for_all_members()
    {
        world.With(it =>
        {
            it.AllianceOf(it.Human)!.Donated = [0, 0, 0, 19_000];
            it.State.Villages[0].Stock = [5000, 5000, 5000, 5000];
        });
        var before = Load();
        var gift = new { bonus = "MerchantCapacity", resources = new { lumber = 200, clay = 0, iron = 0, crop = 0 } };
        Assert.Equal(200, visitor.Post("alliance/contribute-resources", gift).Status);
        Assert.Equal(before * 1.2, Load(), 1);
        Assert.Equal(1, visitor.Ask("ownPlayer { dailyQuests { quests { id completedTimesToday } } }").GetProperty("dailyQuests").GetProperty("quests")
            .EnumerateArray().Single(quest => quest.GetProperty("id").GetString() == "Q5").GetProperty("completedTimesToday").GetInt32());
    }

    /// <summary>Clients number them.</summary>
    [Fact]
    public void The_members_of_each_alliance_come_in_the_order_of_their_people()
    {
        foreach (var id in world.With(static it => it.State.Alliances.Select(static alliance => alliance.Id).ToList()))
        {
            var members = visitor.Ask($"alliance(id: {id}) {{ members {{ player {{ id }} }} }}").GetProperty("members").EnumerateArray().Select(static member => member.GetProperty("player").GetProperty("id").GetInt32()).ToList();
            var people = world.With(it => members.Select(member => it.PeopleOf(it.FindPlayer(member)!)).ToList());
            Assert.Equal(people.OrderDescending(), people);
        }
    }

    [Fact]
    public void An_alliance_compares_its_losses_with_those_of_another()
    {
        var (own, other) = world.With(it =>
        {
            var rival = it.State.Alliances.First(alliance => alliance.Id != it.Human.AllianceId);
            it.MembersOf(rival).First().Deeds.LostDefending += 70_000;
            return (it.Human.AllianceId, rival.Id);
        });
        var days = visitor.Ask($"ownAlliance(id: {own}) {{ statistics {{ losses(compareWith: \"{other}\") {{ value2 value4 }} }} }}").GetProperty("statistics").GetProperty("losses");
        Assert.InRange(days[days.GetArrayLength() - 1].GetProperty("value4").GetInt32(), 70_000, 200_000);
    }

    [Fact]
    public void A_message_to_a_group_is_one_message_and_needs_somebody_to_read_it()
    {
        world.With(it => it.AllianceOf(it.Human)!.Members.ForEach(member => member.Role = MemberRole.None));
        var message = new { recipients = new[] { "[ally]" }, subject = "To all", message = "Hello" };
        Assert.Equal(200, visitor.Post("message/send", message).Status);
        Assert.Equal("There is nobody who could read this.", visitor.Post("message/send", message with { recipients = new[] { "[def]" } }).Message);
        var sent = visitor.Ask("ownPlayer { messages { sent(first: 9) { edges { node { subject recipientData { name } } } } } }").GetProperty("messages").GetProperty("sent")
            .GetProperty("edges").EnumerateArray().Select(edge => edge.GetProperty("node")).Single(node => node.GetProperty("subject").GetString() == "To all");
        Assert.Equal(world.With(it => it.AllianceOf(it.Human)!.Name), sent.GetProperty("recipientData").GetProperty("name").GetString());
    }

    [Fact]
    public void Examples_show_each_kind_of_report()
    {
        Assert.Equal(200, visitor.Post("debug", new { command = "report --createexamplesall" }).Status);
        var kinds = visitor.Ask("ownPlayer { reports(first: 60) { edges { node { __typename title } } } }").GetProperty("reports").GetProperty("edges")
            .EnumerateArray().Select(edge => edge.GetProperty("node").GetProperty("__typename").GetString()!).ToHashSet();
        Assert.Equal(Enum.GetNames<ReportKind>().Select(kind => kind + "Report").Order(), kinds.Order());
    }

    [Fact]
    public void A_finished_task_pays_once()
    {
        world.With(it => it.Human.Collected.Clear());
        var task = new { questType = "villages", scope = "account", targetLevel = 1 };
        Assert.Equal(200, visitor.Post("progressive-tasks/collectReward", task).Status);
        Assert.Equal("You have this reward already.", visitor.Post("progressive-tasks/collectReward", task).Message);
        Assert.Equal("This task is not finished yet.", visitor.Post("progressive-tasks/collectReward", task with { targetLevel = 3 }).Message);
        Assert.True(world.With(it => it.Human.Hero.Items.Exists(item => item.Type == 145 && item.Amount >= 80)));
    }

    [Fact]
    public void A_ranking_opens_where_a_name_stands_and_turns_pages_both_ways()
    {
        var name = world.With(it => it.Human.Name);
        var page = Ranking($"first: 10, name: \"{name}\"");
        Assert.Contains(page.Edges, edge => edge.GetProperty("node").GetProperty("player").GetProperty("name").GetString() == name);

        var first = Ranking("first: 10, rank: 1");
        var second = Ranking($"first: 10, after: \"{first.Info.GetProperty("endCursor").GetString()}\"");
        var back = Ranking($"last: 10, before: \"{second.Info.GetProperty("startCursor").GetString()}\"");
        Assert.Equal(11, second.Edges[0].GetProperty("node").GetProperty("rank").GetInt32());
        Assert.Equal(first.Edges.Select(edge => edge.ToString()), back.Edges.Select(edge => edge.ToString()));
        Assert.Equal((false, true), (first.Info.GetProperty("hasPreviousPage").GetBoolean(), second.Info.GetProperty("hasPreviousPage").GetBoolean()));
    }

    /// <summary>Whoever builds a screen asks for its data with the menu for testers.</summary>
    [Theory]
    [InlineData("report --createexamplesall", "reports written.")]
    [InlineData("troop --all", "100 of each unit have come.")]
    [InlineData("hero --fillup", "The bag is full.")]
    [InlineData("hero --alive no", "Your hero is dead.")]
    [InlineData("event --all", "things finished.")]
    [InlineData("player -v 7", "You belong to tribe 7.")]
    [InlineData("village -c", "There is a new village at")]
    [InlineData("village -i [{\"aid\":19,\"gid\":10,\"stufe\":20}]", "is built anew.")]
    public void Short_cuts_keep_the_world_readable(string command, string output)
    {
        Assert.Contains(output, visitor.Post("debug", new { command }).Json.ToString());
        Assert.NotEqual(0, visitor.Ask("ownPlayer { reports(first: 50) { edges { node { __typename title } } } villages { name troops { allTroopsInVillage { tribeId } } } hero { inventory { name } } }").GetProperty("villages").GetArrayLength());
    }

    [Fact]
    public void There_are_reports_to_look_at_when_the_world_has_just_begun()
    {
        using var young = TurnedWorld.Start(settings: new WorldSettings { Size = 101, IsGrown = false });
        using var beginner = Visitor.LoggedIn(young);
        Assert.Contains("reports written.", beginner.Post("debug", new { command = "report --createexamplesall" }).Json.ToString());
    }

    public void Dispose()
    {
        visitor.Dispose();
        world.Dispose();
    }

    private double Load() => visitor.Ask($"ownVillage(id: {world.With(it => it.State.Villages[0].Id)}) {{ marketplace {{ merchantsInfo {{ capacity }} }} }}")
        .GetProperty("marketplace").GetProperty("merchantsInfo").GetProperty("capacity").GetDouble();

    private (System.Text.Json.JsonElement[] Edges, System.Text.Json.JsonElement Info) Ranking(string arguments)
    {
        var page = visitor.Ask($"statistics {{ playersRank {{ overview({arguments}) {{ edges {{ node {{ rank player {{ name }} }} cursor }} pageInfo {{ hasPreviousPage startCursor endCursor }} }} }} }}")
            .GetProperty("playersRank").GetProperty("overview");
        return ([.. page.GetProperty("edges").EnumerateArray()], page.GetProperty("pageInfo"));
    }
}
