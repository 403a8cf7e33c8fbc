/*
 * Tests how texts with links, signs and placeholders become labels in a running client with its
 * local world. Most tests put a label on a canvas of their own, let a filter or interpreter fill
 * it, run some frames and compare the plain text or the markup. Others tap on the label and look
 * at the window or web page that opens. Text typed by players and text put together by the client
 * are held apart: only the latter may have its placeholders turned into links.
 */
using System.Globalization;
using System.IO;
using System.Numerics;
using DODezade;
using DODezade.BBCodes;
using DODezade.RADadedudevExtensions.TextFilters;
using Velmora.Framework;
using Velmora.Game.Model;
using Velmora.LocalWorld.Simulation;
using Velmora.Screens.Kit;
using Velmora.Screens.Main;

namespace Velmora.Tests.Client.Texts;

/// <summary>Texts with names, links and signs, in the whole game.</summary>
public sealed class LiveTextTests : IDisposable
{
    private readonly HeadlessClient client = new();
    private readonly Node canvas = new("texts");

    public LiveTextTests()
    {
        // The high order puts the labels of these tests above the game's own canvases, where the
        // taps can reach them.
        canvas.Add<Canvas>().Order = 1000;
        canvas.EnterScene(Scenes.Lasting);
    }

    public void Dispose() => client.Dispose();

    private Label NewLabel()
    {
        // Aligned to the top left with size 20, the first line has a known place, on which the
        // taps at fixed points rely.
        var label = new Node("text", canvas).Add<Label>();
        (label.Align, label.VerticalAlign, label.Size) = (HorizontalAlign.Start, VerticalAlign.Top, 20);
        return label;
    }

    private Label ShowPlayersText(string text, int allianceId = 0)
    {
        var label = NewLabel();
        var filter = label.Node.Add<TextFilter>();
        (filter.filter, filter.textToFilter, filter.optionalValue) = ("BBCode", text, allianceId);
        // Gives the filter time to write its result into the label. Names that have to be fetched
        // can take longer, so some tests run on after this call.
        client.Run(seconds: 0.2);
        return label;
    }

    [Fact]
    public void A_line_break_in_a_text_file_is_one_on_the_screen() =>
        Assert.Equal(2, Translate.DoTranslate("raids_listWarning").Split(Environment.NewLine).Length);

    [Fact]
    public void A_name_comes_with_the_answer_and_leads_to_its_player()
    {
        // Takes some player other than the one at the client, whose name has to come from the
        // server.
        var (id, name) = client.World.With(world => world.State.Players.Where(player => player.Name != client.World.PlayerName).Select(player => (player.Id, player.Name)).First());
        var label = NewLabel();
        // Doubled braces in an interpolated string stand for single ones, so four of them put the
        // two braces of a placeholder around the id.
        InlineFiltersInterpreter.Show(label, $"Ask {{{{PlayerLink|{id}}}}} or {{{{PlayerLink|{OwnPlayer.GetNoFetch().id}}}}}, not {{{{PlayerLink|999999}}}}.");
        client.Run(seconds: 1);
        Assert.Equal($"Ask {name} or {OwnPlayer.GetNoFetch().nameDecoded}, not Player not found.", Markup.ToPlain(label.Text));

        // The y axis points up, so this is 12 below the top edge, in the first line, at the first
        // name after "Ask ".
        client.Program.Tap(new(50, Screen.Height - 12));
        client.Run(seconds: 0.5);
        Assert.Contains(DetailWindows.PlayerDetailsPopup, client.Windows.OpenWindows.Select(static window => window.WindowID));

        InlineFiltersInterpreter.Show(label, "Nobody");
        // Switching the node off and on must not bring back the text with names that was shown
        // before.
        label.Node.SetActive(false);
        label.Node.SetActive(true);
        Assert.Equal("Nobody", label.Text);
    }

    private static (int X, int Y) FreeOasis(GameWorld world)
    {
        // Covers the places from -20 to 20 on both axes.
        var near = Enumerable.Range(-20, 41);
        // Takes the first cell that is an oasis and whose id is not among the oases in the world's
        // state. It throws if there is none in range.
        return near.SelectMany(x => near.Select(y => (x, y))).First(place => world.OasisAt(world.Terrain[place.x, place.y]) is { } && world.State.Oases.TrueForAll(taken => taken.CellId != world.Terrain[place.x, place.y].Id));
    }

    /// <summary>
    /// Tags are read in either case, and ":D" inside "Role:Defence" is left alone while the one
    /// after a space becomes a smiley. An unknown troop vanishes and a report goes with its
    /// content, but an xy tag without two numbers stays as typed.
    /// </summary>
    [Theory]
    [InlineData("[b]Bold[/b] and [I]thin[/i]", "<b>Bold</b> and <i>thin</i>")]
    [InlineData("[color=Red]Red[/color]", "<color=#ff0000>Red</color>")]
    [InlineData("[b]two\nlines[/b]", "<b>two\nlines</b>")]
    [InlineData("Role:Defence :D", "Role:Defence <sprite=\"BBCodes/Smileys/smileys\" index=27>")]
    [InlineData("[troop3] and [troop999].", "<sprite=\"BBCodes/TroopIconAtlas\" name=\"3\"> and .")]
    [InlineData("[wood] :)", "<sprite=\"Resources/Lumber\" index=0> <sprite=\"BBCodes/Smileys/smileys\" index=29>")]
    [InlineData("[report]5[/report]gone", "gone")]
    [InlineData("[xy]only 123[/xy]", "[xy]only 123[/xy]")]
    [InlineData("[losses]5[/losses]", "[losses]5[/losses]")]
    public void Signs_become_markup(string text, string expected) => Assert.Equal(expected, ShowPlayersText(text).Text);

    /// <summary>
    /// A row without a second value expects the text itself back. Placeholders typed by a player
    /// are not filled in, and a link shows only its words. The invisible word joiners (U+2060) are
    /// taken out before the comparison.
    /// </summary>
    [Theory]
    [InlineData("<b>1 < 2</b> {{PlayerLink|1}} {{TextColor|nope}}")]
    [InlineData("[url=javascript:alert]click[/url]", "click")]
    [InlineData("see http://example.org/a?b=1&c=2 there")]
    [InlineData("[player]Ulvi[/player]")]
    [InlineData("[url=https://example.org/][b]friend[/b][/url]", "friend")]
    public void What_a_player_typed_reads_as_typed(string text, string? expected = null) =>
        Assert.Equal(expected ?? text, Markup.ToPlain(ShowPlayersText(text).Text).Replace("\u2060", "", StringComparison.Ordinal));

    /// <summary>Only what the client itself has put together may lead somewhere.</summary>
    [Theory]
    [InlineData("Attack on {{target|InlinedLinks}} now", "{{PlayerLink|OWN}}", "Attack on Maren now")]
    [InlineData("Attack on {{target}} now", "<b>{{PlayerLink|OWN}}</b> [target=1:x]", "Attack on <b>{{PlayerLink|OWN}}</b> [target=1:x] now")]
    [InlineData("{{target|BBCode}}", "[b]<i>{{PlayerLink|OWN}}", "[b]<i>{{PlayerLink|OWN}}")]
    [InlineData("{{target|Bold}}", "<i>{{PlayerLink|OWN}}", "<i>{{PlayerLink|OWN}}")]
    [InlineData("{{target|ToUpperCase}}", "<i>{{a|b}}", "<I>{{A|B}}")]
    public void Values_in_a_text_read_as_typed_unless_it_asks_for_links(string text, string value, string expected)
    {
        // The rows are fixed at compile time, so OWN stands for the player's id until it is known
        // here.
        var own = OwnPlayer.GetNoFetch().id.ToString(CultureInfo.InvariantCulture);
        value = value.Replace("OWN", own, StringComparison.Ordinal);
        // Adds the sentence to a copy of the language table, so that both components below can
        // look it up by its key.
        Config.language = new Dictionary<string, string>(Config.language) { ["sentence"] = text };
        Label[] labels = [NewLabel(), NewLabel()];
        // The same sentence goes through TextBinding and Translate, which must agree. Only the
        // InlinedLinks filter turns the placeholder in the value into a name; upper case changes
        // its letters, but it still reads as plain text.
        labels[0].Node.Add(new TextBinding { selectedComponentValue = "Label/Text", pattern = "sentence", isKey = true, placeholders = ["target"], bindedFieldDefaultValue = [value], bindedFieldNames = [] });
        labels[1].Node.Add(new Translate { replacementKeys = ["target"], bindedFieldDefaultValue = ["sentence", value], bindedFieldNames = [] });
        client.Run(seconds: 0.2);
        Assert.All(labels, label => Assert.Equal(expected.Replace("OWN", own, StringComparison.Ordinal), Markup.ToPlain(label.Text).Replace("\u2060", "", StringComparison.Ordinal)));
    }

    [Theory]
    [InlineData("[b]")]
    [InlineData("[fett][/b]")]
    [InlineData("[url=")]
    [InlineData("[xy]")]
    [InlineData("[news]")]
    public void Signs_without_an_end_take_no_time(string sign)
    {
        // At 300,000 repeats a search that ran to the end of the text for each opening sign would
        // take far too long. The closing tag at the end belongs to xy, yet there too the text must
        // come back unchanged.
        var text = string.Concat(Enumerable.Repeat(sign, 300_000)) + "[/xy]";
        Assert.Equal(text, new BBCodeCoordinates().Replace(new BBCodeLink().Replace(new BBCodeBold().Replace(text).StringValue!).StringValue!).StringValue);
        List<TextPart> parts = [new(text)];
        // This one works on the list itself and splits it around news, so a single part with the
        // same text means nothing was taken for news.
        new BBCodeNews().ReplaceTextWithLineBreak(parts);
        Assert.Equal(text, Assert.Single(parts).StringValue);
    }

    [Theory]
    [InlineData("({0} / {1})", '-')]
    [InlineData("({0}|{1})", '−')]
    public void Two_numbers_name_the_village_there(string place, char minus)
    {
        // A village with a negative x is needed, so that the kind of minus sign matters.
        var own = OwnVillage.CollectionGetNoFetchFromOwnPlayerVillages().First(static village => village.x < 0);
        // Puts the village's numbers into the pattern and then swaps the hyphen for the minus of
        // the row, which may be the typographic one.
        var label = ShowPlayersText($"[b]Help[/b] [xy]{string.Format(CultureInfo.InvariantCulture, place, own.x, own.y).Replace('-', minus)}[/xy]!");
        // The numbers are replaced by the village's name and its written place. Joiners are
        // dropped on both sides and no-break spaces become plain ones, as neither matters to a
        // reader.
        Assert.Equal($"Help {own.nameDecoded} {WrittenPlace.Write(own.x, own.y)}!".Replace("\u2060", "", StringComparison.Ordinal), Markup.ToPlain(label.Text).Replace("\u2060", "", StringComparison.Ordinal).Replace('\u00A0', ' '));
    }

    [Fact]
    public void Views_stand_between_the_words()
    {
        var folder = Directory.CreateTempSubdirectory("velmora-");
        try
        {
            // The only view in this folder; the news sign with a number puts it into the text as a
            // seal.
            File.WriteAllText(Path.Combine(folder.FullName, "alliance-events.xml"), """<Seal symbol="podium" kind="gold" />""");
            ViewLibrary.Folder = folder.FullName;
            var label = ShowPlayersText("We are many.\n[b]News:[/b] [news]3[/news] [news]none[/news] :)\n\nJoin us, [url=https://example.org]friend[/url]");
            var texts = label.Node.GetInChildren<Label>().Where(part => part != label).Select(static part => Markup.ToPlain(part.Text).Trim());
            // The text is divided into labels around the seal. The news sign without a number
            // stays as words, and the smiley is missing because plain text leaves out sprites.
            Assert.Equal(["We are many.", "News:", "[news]none[/news]", "Join us, friend"], texts);
            Assert.Single(label.Node.GetInChildren<Seal>());
            // A long one breaks into lines that stand like those around it.
            Assert.All(label.Node.GetInChildren<Label>().Where(part => part != label), static part => Assert.Equal(HorizontalAlign.Center, part.Align));
            // Four labels and one seal, but only four direct children, so the parts do not all
            // hang directly below the label.
            Assert.Equal(4, label.Node.Children.Count);

            // Bold starts before the line break and ends after the view, so it has to be carried
            // over into each of the parts.
            label.Node.Get<TextFilter>()!.textToFilter = "[b]Two\nlines [news]3[/news] and[/b] more";
            client.Run(seconds: 0.2);
            var runs = label.Node.GetInChildren<Label>().Where(part => part != label).SelectMany(static part => Markup.Parse(part.Text)).Select(static run => (run.Text.Trim(), run.Look.IsBold));
            Assert.Equal([("Two", true), ("lines", true), ("and", true), ("more", false)], runs);

            label.Node.Get<TextFilter>()!.textToFilter = "Words only";
            client.Run(seconds: 0.2);
            // Without a view in the text the label shows it by itself again, and the parts made
            // before are gone.
            Assert.Equal((true, "Words only", 0), (label.Enabled, label.Text, label.Node.Children.Count));
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    [Fact]
    public void Another_language_is_spoken_at_once()
    {
        // Cuts the fixed beginning off the title of a raid report, which leaves the name of the
        // raided place for use in both languages.
        var raided = client.World.With(static world => world.Archive.Of(world.Human).Select(static report => report.Title).First(static title => title.StartsWith("Oakwater raids ", StringComparison.Ordinal)))["Oakwater raids ".Length..];
        client.Open(DetailWindows.ReportsWindow);
        client.Program.Find($"Oakwater raids {raided}");
        var menu = client.Open(DetailWindows.MainMenuPopup);
        // The button is kept from before the change, so its new text proves that an open window is
        // translated in place.
        var logout = menu.Node.GetInChildren<Button>().Single(static button => button.Text == "Log out");
        StageServiceProvider.Get<ILanguageService>().SetLanguage("de-DE");
        client.Run(seconds: 0.5);
        Assert.Equal("Abmelden", logout.Text);
        client.Open(DetailWindows.ReportsWindow);
        client.Program.Find($"Oakwater beraubt {raided}");
    }

    /// <summary>
    /// The brackets and the full stop around the address stay outside the link, while port, query
    /// and fragment belong to it.
    /// </summary>
    [Theory]
    [InlineData("(https://example.org:8080/a?b=c#post5).", "https://example.org:8080/a?b=c#post5")]
    [InlineData("https://example.org", "https://example.org")]
    public void A_bare_address_is_a_link_without_what_ends_its_sentence(string text, string link) =>
        Assert.Equal(link, Assert.Single(Markup.Parse(ShowPlayersText(text).Text), static run => run.Look.Link is not null).Text);

    [Fact]
    public void Coordinates_without_a_village_stay_and_lead_to_the_map()
    {
        // An untaken oasis has no village, so there is no name to put in place of the coordinates.
        var (x, y) = client.World.With(static world => FreeOasis(world));
        var label = ShowPlayersText($"Meet at [xy]{x}|{y}[/xy]");
        // Time for an answer that could still change the text.
        client.Run(seconds: 1);
        Assert.Equal("Meet at " + WrittenPlace.Write(x, y).Replace("\u2060", "", StringComparison.Ordinal), Markup.ToPlain(label.Text).Replace("\u2060", "", StringComparison.Ordinal));
        Assert.Single(Markup.Parse(label.Text), static run => run.Look.Link is not null);
    }

    [Fact]
    public void A_name_that_could_not_be_fetched_comes_later()
    {
        var (id, name) = client.World.With(world => world.State.Players.Where(player => player.Name != client.World.PlayerName).Select(player => (player.Id, player.Name)).Last());
        // Eight requests are answered with 503, so the name cannot come with the first try. The 40
        // seconds below leave room for later ones.
        client.World.Faults.AnswerWith(503, times: 8, to: "");
        var label = NewLabel();
        InlineFiltersInterpreter.Show(label, $"Ask {{{{PlayerLink|{id}}}}}");
        client.Run(seconds: 40);
        Assert.Equal("Ask " + name, Markup.ToPlain(label.Text));
    }

    [Fact]
    public void Only_web_addresses_are_links()
    {
        var label = ShowPlayersText("[url=file:///etc/passwd]no[/url] [url=https://example.org/?a=b]yes[/url]");
        // Both words carry a link in the markup; the difference shows only when they are tapped.
        Assert.Equal(["no", "yes"], Markup.Parse(label.Text).Where(static run => run.Look.Link is not null).Select(static run => run.Text));
        // This point lies on "no", and the one at 45 further down lies on "yes".
        client.Program.Tap(new(10, Screen.Height - 12));
        client.Run(seconds: 0.5);
        Assert.Empty(client.Windows.OpenWindows);
        client.Program.Tap(new(45, Screen.Height - 12));
        client.Run(seconds: 0.5);
        // A link typed by a player leads to a popup that holds the address, not straight to the
        // page.
        Assert.Equal("https://example.org/?a=b", Assert.IsType<ExternalLinkPopupController>(client.Windows.OpenWindows.Single()).linkTarget);
    }

    [Fact]
    public void A_text_of_the_game_opens_its_web_page_and_nothing_beside_it()
    {
        var note = ViewLibrary.Make("game-notice", canvas);
        note.Get<GameNoticeController>()!.notice = new AccountLockedInfoboxMessage();
        client.Run(seconds: 0.2);
        var label = note.GetInChildren<Label>().First(static label => label.Text.Contains("support", StringComparison.Ordinal));
        // One point for each unit of the label's width, at half its height, so that a place on the
        // link and one beside it can be found without fixed numbers.
        var places = Enumerable.Range(0, (int)label.Box.WorldRect.Width).Select(x => new Vector2(label.Box.WorldRect.X + x, label.Box.WorldRect.Center.Y)).ToList();

        // The label itself is hit here but not its link, so no page may open.
        client.Program.Tap(places.First(place => label.FindLink(place) is null));
        Assert.Empty(client.Program.Pages);
        client.Program.Tap(places.First(place => label.FindLink(place) is not null));
        Assert.Equal("https://www.velmora.example/support", Assert.Single(client.Program.Pages).AbsoluteUri);
    }
}
