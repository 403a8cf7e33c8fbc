/*
 * Exercises view parts: XML files that other markup uses as tags, with inputs, places for content
 * and, at times, a view model of their own. A test stores a part with Write, builds markup that
 * uses it with Open or Make, sets values on the model and compares the shown texts in document
 * order. Write has to come first, because the tag is found by the last piece of the path:
 * kit/village-card becomes VillageCard. TitleCard and PriceModel serve as view models for the
 * parts that have one.
 */
using RADadedudev;
using RADadedudev.PointerExtension;
using Velmora.Engine;
using Velmora.Framework;
using Velmora.Tests.Framework.Binding;

namespace Velmora.Tests.Framework.Views;

public sealed class ViewPartTests : ViewFrames
{
    [Fact]
    public void A_part_shows_what_it_is_given_and_what_stands_between_its_tags()
    {
        // Inputs are read with an @ inside the part. Both uses below give "of"; hint and bold fall
        // back to the defaults written here, and onClick? may be left out, as the repeated cards
        // do.
        Write("kit/village-card", """
            <Column inputs="of, hint=none, onClick?, bold=false" gap="3">
              <Label text="{@of/name}" onClick="{@onClick}" />
              <Label text="{@hint}" weight="{@bold ? 700 : 500}" />
              <Content><Label text="empty" /></Content>
            </Column>
            """);
        // Attributes that are no inputs, here name, visible and gap, land on the root element of
        // the part.
        var (model, node) = Open("""
            <VillageCard name="one" of="{village}" onClick="{Open(village)}" visible="{village}" gap="9" bold="{village/level > 2}"><Label text="{title}" /></VillageCard>
            <Repeat list="{villages}"><VillageCard of="{row}" hint="{row/level > 1 ? 'high' : 'low'}" /></Repeat>
            """);
        model.title = "inside";
        // The repeated villages are A with level 1 and B with level 2, so the hints are low and
        // high. Neither brings content, so the fallback "empty" shows; the first card's own label
        // replaces it.
        Assert.Equal(["Oakford", "none", "inside", "A", "low", "empty", "B", "high", "empty"], Texts(node));
        // Only the hint label binds its weight to bold, which is true for village level 3.
        Assert.Equal([500, 700, 500], node.Find("one")!.GetInChildren<Label>().Select(static label => label.Weight));
        Assert.Equal(9, node.Find("one")!.Get<Column>()!.Gap);
        // Single also proves that the unset onClick of a label makes no second binding. The call
        // must arrive at the user's model with his village as argument.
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

        // A place can be handed on through a second part. An actions place that got nothing must
        // still count as empty in the inner Frame, hence false for the first dialog and true for
        // the second.
        Write("kit/dialog", """<Frame title="dialog"><Content place="actions" /><Content /></Frame>""");
        (_, node) = Open("""<Dialog><Label text="page" /></Dialog><Dialog><Label place="actions" text="go" /></Dialog>""");
        Assert.Equal(["dialog", "page", "dialog", "go"], Texts(node));
        Assert.Equal([false, true], node.Children.Select(static dialog => dialog.Find("bar")!.Active));

        // With a controller on the tag, its attributes and content read from that model, which
        // sits on the part's root node.
        node = Make("""<Frame controller="WindowModel" title="{title}"><Label text="{village/name}" /></Frame>""");
        (node.Get<WindowModel>()!.title, node.Get<WindowModel>()!.village) = ("whole window", new() { name = "Oakford" });
        Frame();
        Assert.Equal(["whole window", "Oakford"], Texts(node));
    }

    [Fact]
    public void A_part_with_a_view_model_is_fed_and_its_user_means_his_own_values()
    {
        // This part declares no inputs. Attributes on its tag are matched to the injectable
        // properties of its controller instead.
        Write("title-card", """
            <Column controller="TitleCard">
              <Label text="{title}" />
              <Content />
            </Column>
            """);
        var (model, node) = Open("""<TitleCard title="{village/name}" amount="5" kind="wet"><Label text="{title}" /></TitleCard>""");
        model.title = "outer";
        var card = node.GetInChildren<TitleCard>().Single();
        // The same {title} gives two results: within the part it is the card's, fed from
        // village/name, and between the user's tags it is the window model's.
        Assert.Equal(["Oakford", "outer"], Texts(node));
        // Attribute text is converted to the type of the property, and "wet" finds Weather.Wet in
        // spite of its case.
        Assert.Equal((5, Weather.Wet), (card.amount, card.kind));

        (model, node) = Open("""
            <Row controller="TitleCard" title="{title}" visible="{title}" gap="2"><Label text="{title} {amount}" /></Row>
            <TitleCard controller="PriceModel" amount="{chosen}" title="x"><Label text="{amount}" /></TitleCard>
            """);
        (model.title, model.chosen) = ("handed on", 7);
        // The Row's attributes read the window's title, but its content reads the new TitleCard,
        // whose amount stays 0. In the second card the content reads 7 from PriceModel, while
        // title="x" still reaches the part's own model.
        Assert.Equal(["handed on 0", "x", "7"], Texts(node));

        (_, node) = Open("""<Column><Repeat list="{villages}"><TitleCard title="{row/name}"><Label text="{row/level}" /></TitleCard></Repeat></Column>""");
        Assert.Equal(["A", "1", "B", "2"], Texts(node));
    }

    [Fact]
    public void A_tab_may_speak_of_the_window_that_it_will_be_in()
    {
        // Names that TitleCard lacks are looked up in the model named by within, so title is the
        // card's own and village comes from the window.
        Write("tab", """<Column controller="TitleCard" within="WindowModel"><Label text="{title}: {village/name}" /></Column>""");
        var (_, window) = Open("<Box />");
        var tab = ViewLibrary.Make("tab", window);
        tab.Get<TitleCard>()!.title = "own";
        Frame();
        Assert.Equal("own: Oakford", Texts(tab).Single());

        // The same part without within: village can no longer be resolved, and reading the
        // template throws. The message lists the known names alphabetically, not as declared.
        Write("tab", """<Column controller="TitleCard"><Label text="{village/name}" /></Column>""");
        Assert.StartsWith("tab.xml, line 1: \"village/name\" ends at \"village\". TitleCard has amount, kind, title", Assert.Throws<ViewException>(() => ViewLibrary.Get("tab").Template).Message);
    }
}

/// <summary>
/// The property names are those the markup and the expected error message use, so renaming one
/// breaks both.
/// </summary>
public sealed class TitleCard : InjectableViewModel
{
    [ObservableValue, InjectableValue] public string title { get; set => Set(ref field, value); } = "";

    [ObservableValue, InjectableValue] public int amount { get; set => Set(ref field, value); }

    [ObservableValue, InjectableValue] public Weather kind { get; set => Set(ref field, value); }
}

/// <summary>
/// Shares the name amount with TitleCard, which lets a test tell which of the two models the
/// content reads.
/// </summary>
public sealed class PriceModel : InjectableViewModel
{
    [ObservableValue, InjectableValue] public int amount { get; set => Set(ref field, value); }
}
