using System.IO;
using System.Numerics;
using RADadedudev;
using RADadedudev.PointerExtension;
using SkiaSharp;
using Velmora.Engine;
using Velmora.Framework;
using Velmora.Tests.Framework.Binding;

namespace Velmora.Tests.Framework.Views;

public sealed class ViewTests : TestFrames
{
    private readonly string folder = Directory.CreateTempSubdirectory("views").FullName;
    private readonly Node canvas;

    public ViewTests()
    {
        ViewLibrary.Folder = folder;
        canvas = NewNode("canvas");
    }

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(folder, true);
    }

    private void Write(string name, string xml)
    {
        var path = Path.Combine(folder, name + ".xml");
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, xml);
        ViewLibrary.Renew();
    }

    private Node Make(string xml)
    {
        Write("view", xml);
        return ViewLibrary.Make("view", canvas);
    }

    private (WindowModel Model, Node Node) Open(string content)
    {
        var node = Make($"<View controller=\"WindowModel\">{content}</View>");
        var model = node.Get<WindowModel>()!;
        model.village = new() { name = "Oakford", level = 3, weather = Weather.Wet };
        model.villages.AddRange([new() { name = "A", level = 1 }, new() { name = "B", level = 2 }]);
        Frame();
        Assert.Empty(Failures);
        return (model, node);
    }

    private static string[] Texts(Node node) => [.. node.GetInChildren<Label>().Select(static label => label.Text)];

    [Fact]
    public void Elements_are_components_with_their_settings()
    {
        var node = Make("""
            <Column name="page" gap="12" padding="8 16" with="Clip" Clip.radius="4">
              <Label text="Hello" size="22" weight="700" color="#FF000080" width="200" />
              <Row alignX="end" grow="1" visible="false" />
            </Column>
            """);
        var column = node.Get<Column>()!;
        var label = node.Children[0].Get<Label>()!;
        Assert.Equal(("page", 12f, new Padding(16, 8, 16, 8), 4f), (node.Name, column.Gap, column.Padding, node.Get<Clip>()!.Radius));
        Assert.Equal(("Hello", 22f, 700, new SKColor(255, 0, 0, 128)), (label.Text, label.Size, label.Weight, label.Color));
        Assert.Equal((Align.End, 1f, false), (node.Children[1].Get<Row>()!.AlignX, node.Children[1].Get<LayoutElement>()!.FlexibleHeight, node.Children[1].ActiveSelf));
    }

    [Theory]
    [InlineData("{village/name}", "Oakford")]
    [InlineData("{village/weather.Name}", "Wet")]
    [InlineData("{villages.Count}", "2")]
    [InlineData("Level {village/level} of {village/name}", "Level 3 of Oakford")]
    [InlineData("{village/level > 2 ? 'large' : 'small'}", "large")]
    [InlineData("{village/level > 5 and open ? 'large' : 'small'}", "small")]
    [InlineData("{village/level > 5 ? 'large' : village/name}", "Oakford")]
    [InlineData("{byWeather[village/weather]}", "rain")]
    [InlineData("{t:greeting}", "Hello ")]
    [InlineData("{t:greeting, who=village/name}", "Hello Oakford")]
    [InlineData("{t:weather.{village/weather}}", "It rains")]
    [InlineData("{open ? t:greeting : t:weather.1}", "It rains")]
    [InlineData("{t:weather.1} in {village/name}", "It rains in Oakford")]
    [InlineData("{village ? village/name : 'nowhere'}", "Oakford")]
    [InlineData("{village = null ? 'nowhere' : village/name}", "Oakford")]
    [InlineData("{numbers[1]}{numbers[chosen]}", "74")]
    [InlineData("{byWeather['1']}", "rain")]
    [InlineData("{{braces}", "{braces}")]
    public void A_text_shows(string expression, string expected)
    {
        Config.language = new Dictionary<string, string> { ["greeting"] = "Hello {{who}}", ["weather.1"] = "It rains" };
        var (model, node) = Open($"<Label text=\"{expression}\" />");
        model.byWeather.Add(Weather.Wet, "rain");
        model.numbers.AddRange([4, 7]);
        Frame();
        Assert.Equal(expected, Texts(node).Single());
        Assert.Empty(Failures);
    }

    [Fact]
    public void Places_and_single_axes_can_be_set_and_bound()
    {
        var (model, node) = Open("""
            <Box name="bar" Box.anchorMax.x="{amount}" offset.y="3" />
            <Box name="corner" anchor="top end" width="40" height="20" layer="13" />
            <Label name="rolling" text="{roll:amount 1}" />
            <Row name="inner" with="OpacityGroup" alpha="0.5" enabled="{open}" />
            """);
        Box Of(string name) => node.Find(name)!.Get<Box>()!;
        model.amount = 0.5;
        Assert.Equal((new(0.5f, 1), new Vector2(0, 3)), (Of("bar").AnchorMax, Of("bar").Offset));
        Assert.Equal((Vector2.One, Vector2.One, new Vector2(40, 20), 13), (Of("corner").AnchorMin, Of("corner").Pivot, Of("corner").SizeDelta, Of("corner").Node.Layer));

        model.amount = 100;
        Frame(0.1, 10);
        model.amount = 200;
        Frame(0.1, 5);
        Assert.Equal("150", node.Find("rolling")!.Get<Label>()!.Text);

        var group = node.Find("inner")!.Get<OpacityGroup>()!;
        Assert.Equal((0.5f, false), (group.Alpha, group.Interactable));
    }

    [Theory]
    [InlineData("{village}", true)]
    [InlineData("{open}", false)]
    [InlineData("{!open}", true)]
    [InlineData("{not open and villages.Count = 2}", true)]
    [InlineData("{village/name = 'Oakford'}", true)]
    [InlineData("{village/name != 'Oakford'}", false)]
    [InlineData("{village/weather = Wet}", true)]
    [InlineData("{village/weather = Weather.Dry}", false)]
    [InlineData("{village = null}", false)]
    [InlineData("{open = false}", true)]
    [InlineData("{village/level lt 3 or chosen le 0}", true)]
    [InlineData("{villages contains village}", false)]
    public void An_element_is_visible_when(string condition, bool expected)
    {
        var (_, node) = Open($"<Label name=\"it\" text=\"x\" visible=\"{condition}\" />");
        Assert.Equal(expected, node.Find("it")!.Active);
    }

    [Fact]
    public void What_is_shown_already_is_left_alone_when_the_question_is_asked_again()
    {
        Write("note", """<Label inputs="text" text="{@text}" visible="{title != 'off'}" />""");
        var (model, node) = Open("""
            <Column visible="{village/level > 1 and village/name != 'x'}"><Label name="seen" text="x" visible="{villages.Count > 0}" /></Column>
            <Note name="note" text="y" visible="{open}" />
            """);
        var switches = 0;
        node.Find("seen")!.ActiveChanged += _ => switches++;
        model.village!.level = 9;
        Assert.Equal(0, switches);

        model.open = true;
        Assert.True(node.Find("note")!.Active);
        model.title = "off";
        Assert.False(node.Find("note")!.Active);
    }

    [Fact]
    public void Rows_stand_in_the_layout_around_them()
    {
        var (model, node) = Open("""
            <Column gap="4">
              <Label text="first" />
              <Repeat list="{villages}" order="{row/level}" descending="true">
                <Row>
                  <Label text="{row.Index}: {row/name} in {title}" />
                  <Label text="last" visible="{row.IsLast}" />
                </Row>
              </Repeat>
              <Label text="end" />
              <Repeat count="{chosen}"><Label text="{row}" /></Repeat>
            </Column>
            """);
        model.title = "X";
        model.chosen = 2;
        Frame();
        Assert.Equal(["first", "0: B in X", "1: A in X", "last", "end", "0", "1"], Texts(node));
        model.villages.RemoveAt(0);
        Frame();
        Assert.Equal(["first", "0: B in X", "last", "end", "0", "1"], Texts(node));
        Assert.Empty(Failures);
    }

    [Fact]
    public void A_part_shows_what_it_is_given_and_what_stands_between_its_tags()
    {
        Write("kit/village-card", """
            <Column inputs="of, hint=none, onClick?, bold=false" gap="3">
              <Label text="{@of/name}" onClick="{@onClick}" />
              <Label text="{@hint}" weight="{@bold ? 700 : 500}" />
              <Content><Label text="empty" /></Content>
            </Column>
            """);
        var (model, node) = Open("""
            <VillageCard name="one" of="{village}" onClick="{Open(village)}" visible="{village}" gap="9" bold="{village/level > 2}"><Label text="{title}" /></VillageCard>
            <Repeat list="{villages}"><VillageCard of="{row}" hint="{row/level > 1 ? 'high' : 'low'}" /></Repeat>
            """);
        model.title = "inside";
        Assert.Equal(["Oakford", "none", "inside", "A", "low", "empty", "B", "high", "empty"], Texts(node));
        Assert.Equal([500, 700, 500], node.Find("one")!.GetInChildren<Label>().Select(static label => label.Weight));
        Assert.Equal(9, node.Find("one")!.Get<Column>()!.Gap);
        node.Find("one")!.GetInChildren<PointerDatabinding>().Single().CallMethod(null);
        Assert.Equal([model.village], model.Calls);
    }

    [Fact]
    public void A_frame_has_places_for_what_its_user_brings()
    {
        Write("kit/frame", """
            <Column inputs="title">
              <Label text="{@title}" />
              <Content />
              <Row name="bar" visible="{@actions}"><Content place="actions" /></Row>
            </Column>
            """);
        var (_, node) = Open("""
            <Frame title="one"><Label place="actions" text="go" /><Label text="page" /><Label place="actions" text="stop" /></Frame>
            <Frame title="two"><Label text="page" /></Frame>
            """);
        Assert.Equal(["one", "page", "go", "stop", "two", "page"], Texts(node));
        Assert.False(node.Children[1].Find("bar")!.Active);

        Write("kit/dialog", """<Frame title="dialog"><Content place="actions" /><Content /></Frame>""");
        (_, node) = Open("""<Dialog><Label text="page" /></Dialog><Dialog><Label place="actions" text="go" /></Dialog>""");
        Assert.Equal(["dialog", "page", "dialog", "go"], Texts(node));
        Assert.Equal([false, true], node.Children.Select(static dialog => dialog.Find("bar")!.Active));

        node = Make("""<Frame controller="WindowModel" title="{title}"><Label text="{village/name}" /></Frame>""");
        (node.Get<WindowModel>()!.title, node.Get<WindowModel>()!.village) = ("whole window", new() { name = "Oakford" });
        Frame();
        Assert.Equal(["whole window", "Oakford"], Texts(node));
    }

    [Fact]
    public void A_part_with_a_view_model_is_fed_and_its_user_means_his_own_values()
    {
        Write("title-card", """
            <Column controller="TitleCard">
              <Label text="{title}" />
              <Content />
            </Column>
            """);
        var (model, node) = Open("""<TitleCard title="{village/name}" amount="5" kind="wet"><Label text="{title}" /></TitleCard>""");
        model.title = "outer";
        var card = node.GetInChildren<TitleCard>().Single();
        Assert.Equal(["Oakford", "outer"], Texts(node));
        Assert.Equal((5, Weather.Wet), (card.amount, card.kind));

        (model, node) = Open("""
            <Row controller="TitleCard" title="{title}" visible="{title}" gap="2"><Label text="{title} {amount}" /></Row>
            <TitleCard controller="PriceModel" amount="{chosen}" title="x"><Label text="{amount}" /></TitleCard>
            """);
        (model.title, model.chosen) = ("handed on", 7);
        Assert.Equal(["handed on 0", "x", "7"], Texts(node));

        (_, node) = Open("""<Column><Repeat list="{villages}"><TitleCard title="{row/name}"><Label text="{row/level}" /></TitleCard></Repeat></Column>""");
        Assert.Equal(["A", "1", "B", "2"], Texts(node));
    }

    [Fact]
    public void A_tab_may_speak_of_the_window_that_it_will_be_in()
    {
        Write("tab", """<Column controller="TitleCard" within="WindowModel"><Label text="{title}: {village/name}" /></Column>""");
        var (_, window) = Open("<Box />");
        var tab = ViewLibrary.Make("tab", window);
        tab.Get<TitleCard>()!.title = "own";
        Frame();
        Assert.Equal("own: Oakford", Texts(tab).Single());

        Write("tab", """<Column controller="TitleCard"><Label text="{village/name}" /></Column>""");
        Assert.StartsWith("tab.xml, line 1: \"village/name\" ends at \"village\". TitleCard has amount, kind, title", Assert.Throws<ViewException>(() => ViewLibrary.Get("tab").Template).Message);
    }

    [Fact]
    public void What_the_player_types_goes_back()
    {
        var (model, node) = Open("""<TextField text="{both:title}" /><Label text="{title}" />""");
        node.GetInChildren<TextField>().Single().Insert("abc");
        Assert.Equal(("abc", "abc"), (model.title, Texts(node).Single()));
    }

    [Fact]
    public void A_saved_file_takes_the_place_of_the_old_one_and_view_models_stay()
    {
        Write("kit/hint", """<Label text="old {title}" />""");
        Write("view", """<View controller="WindowModel"><Hint /></View>""");
        ViewLibrary.Watch(folder);
        var node = ViewLibrary.Make("view", canvas);
        var model = node.Get<WindowModel>()!;
        model.title = "title";
        Frame();
        Assert.Equal("old title", Texts(node).Single());

        Save("kit/hint", """<Column><Label text="new {title}" /><Label text="more" /></Column>""");
        Assert.Equal(["new title", "more"], Texts(node));
        Assert.Same(model, node.Get<WindowModel>());

        Save("kit/hint", """<Column><Lable /></Column>""");
        Assert.Equal(["new title", "more"], Texts(node));
        Assert.Contains("kit/hint.xml, line 1: there is no component class Lable", Assert.Single(Failures).Text);
    }

    // The file system tells when it likes.
    private void Save(string name, string xml)
    {
        File.WriteAllText(Path.Combine(folder, name + ".xml"), xml);
        var before = ViewLibrary.Reloads;
        Assert.True(System.Threading.SpinWait.SpinUntil(
            () =>
            {
                Later.Run();
                return ViewLibrary.Reloads > before;
            },
            TimeSpan.FromSeconds(10)));
        Frame();
    }

    [Fact]
    public void A_broken_file_tells_all_its_faults_with_what_there_is()
    {
        var exception = Assert.Throws<ViewException>(() => Make("""
            <View controller="WindowModel">
              <Label text="{village/nme}" sise="3" />
              <Lable text="x" />
              <Row gap="wide" alignX="middle">
                <Label onClick="{Opn()}" />
                <Label onClick="{Open()}" visible="{village/level}" />
              </Row>
              <Repeat list="{villages}" visible="{open}"><Label text="{row/size}" /></Repeat>
              <Label text="{village/name" />
            </View>
            """));
        var faults = exception.Faults.Select(static fault => fault.ToString()).ToArray();
        Assert.Equal([2, 2, 3, 4, 4, 5, 6, 6, 8, 8, 9], exception.Faults.Select(static fault => fault.Line).Order());
        Assert.Contains("view.xml, line 2: \"village/nme\" ends at \"nme\". Village has Plain, level, name, weather.", faults);
        Assert.Contains(faults, static fault => fault.Contains("Label has no sise; there is ") && fault.Contains("Size"));
        Assert.Contains("view.xml, line 3: there is no component class Lable.", faults);
        Assert.Contains("view.xml, line 4: \"middle\" is no Align; there are Start, Centre, End, Stretch.", faults);
        Assert.Contains("view.xml, line 5: \"Opn\" ends at \"Opn()\". WindowModel has Open().", faults);
        Assert.Contains("view.xml, line 6: Open() takes Village which, not 0 values.", faults);
    }
}

public sealed class TitleCard : InjectableViewModel
{
    [ObservableValue, InjectableValue] public string title { get; set => Set(ref field, value); } = "";

    [ObservableValue, InjectableValue] public int amount { get; set => Set(ref field, value); }

    [ObservableValue, InjectableValue] public Weather kind { get; set => Set(ref field, value); }
}

public sealed class PriceModel : InjectableViewModel
{
    [ObservableValue, InjectableValue] public int amount { get; set => Set(ref field, value); }
}
