/*
 * Checks how markup turns into nodes with components and how expressions in braces follow the
 * model. Most tests open a small view, change the model it is bound to and read texts, visibility
 * or component values back. Some changes are expected to show at once, while changes to lists are
 * followed by Frame before the result is read. The expected values rest on the model that Open
 * supplies: village Oakford with level 3 and weather Wet, villages A and B with levels 1 and 2,
 * and open being false.
 */
using System.Numerics;
using RADadedudev;
using RADadedudev.PointerExtension;
using SkiaSharp;
using Velmora.Engine;
using Velmora.Tests.Framework.Binding;

namespace Velmora.Tests.Framework.Views;

public sealed class ViewTests : ViewFrames
{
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
        // Two padding numbers alternate over the four sides, so "8 16" becomes 16, 8, 16, 8. The
        // radius goes to the Clip that with adds, because the attribute carries that component's
        // name.
        Assert.Equal(("page", 12f, new Padding(16, 8, 16, 8), 4f), (node.Name, column.Gap, column.Padding, node.Get<Clip>()!.Radius));
        // The last two digits of the colour are its alpha: 80 in hexadecimal is 128.
        Assert.Equal(("Hello", 22f, 700, new SKColor(255, 0, 0, 128)), (label.Text, label.Size, label.Weight, label.Color));
        // Growing follows the direction of the parent, so in a Column it sets the flexible height.
        // ActiveSelf is the node's own switch, whatever its parents are.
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
        // The language is shared by the whole process and is set before the view opens. A
        // placeholder without an argument is left blank, which gives "Hello ", and
        // weather.{village/weather} becomes weather.1 because Wet is inserted as its number.
        Config.language = new Dictionary<string, string> { ["greeting"] = "Hello {{who}}", ["weather.1"] = "It rains" };
        var (model, node) = Open($"<Label text=\"{expression}\" />");
        model.byWeather.Add(Weather.Wet, "rain");
        // With chosen still 0, {numbers[1]}{numbers[chosen]} reads 7 and then 4, hence "74".
        model.numbers.AddRange([4, 7]);
        Frame();
        Assert.Equal(expected, Texts(node).Single());
        // The lists are filled only after the view is open, so an index that finds nothing yet
        // must not be reported as a failure.
        Assert.Empty(Failures);
    }

    [Fact]
    public void A_name_with_braces_is_shown_as_it_is()
    {
        var (model, node) = Open("""<Label text="{title} ({chosen})" />""");
        // The title looks like a placeholder itself. Were the joined text formatted a second time,
        // {1} would turn into the value of chosen and show "0 (0)".
        model.title = "{1}";
        Frame();
        Assert.Equal("{1} (0)", Texts(node).Single());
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
        // A single axis leaves the other as it was: y stays 1 for the anchor and x stays 0 for the
        // offset. The bound value is there without a Frame.
        Assert.Equal((new(0.5f, 1), new Vector2(0, 3)), (Of("bar").AnchorMax, Of("bar").Offset));
        // One anchor attribute sets the pivot along with the anchor, so the box keeps to its
        // corner whatever its size.
        Assert.Equal((Vector2.One, Vector2.One, new Vector2(40, 20), 13), (Of("corner").AnchorMin, Of("corner").Pivot, Of("corner").SizeDelta, Of("corner").Node.Layer));

        // The number rolls to a new value within one second. Ten frames of 0.1 seconds finish the
        // way to 100, and five more go half the way to 200, which shows 150.
        model.amount = 100;
        Frame(0.1, 10);
        model.amount = 200;
        Frame(0.1, 5);
        Assert.Equal("150", node.Find("rolling")!.Get<Label>()!.Text);

        var group = node.Find("inner")!.Get<OpacityGroup>()!;
        // Plain alpha and enabled reach the component added by with, although the element itself
        // is a Row.
        Assert.Equal((0.5f, false), (group.Alpha, group.Interactable));
    }

    /// <summary>
    /// An object counts as true when it is there. A bare word such as Wet is read as a value of the
    /// enum on the other side, and not binds closer than and. The words lt and le stand in for
    /// signs that XML does not allow in an attribute. With level 3 and chosen 0, "level lt 3" fails
    /// but "chosen le 0" holds.
    /// </summary>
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
    public void A_method_is_called_on_any_object()
    {
        var (model, node) = Open("""<Box onClick="{note/Take()}" /><Repeat list="{notes}"><Box onClick="{row/Take()}" /></Repeat>""");
        // The list was empty when the view opened, so the row and its binding exist only after the
        // next Frame.
        model.notes.Add(new());
        Frame();
        foreach (var binding in node.GetInChildren<PointerDatabinding>())
            binding.CallMethod(null);
        // One call each shows that a row calls its own note and not that of the window.
        Assert.Equal((1, 1), (model.note.Stored, model.notes[0].Stored));
    }

    [Fact]
    public void What_is_shown_already_is_left_alone_when_the_question_is_asked_again()
    {
        // The part has a condition of its own and its user adds another; the element shows only
        // while both hold. Without a controller, title in the part means the window's model.
        Write("note", """<Label inputs="text" text="{@text}" visible="{title != 'off'}" />""");
        var (model, node) = Open("""
            <Column visible="{village/level > 1 and village/name != 'x'}"><Label name="seen" text="x" visible="{villages.Count > 0}" /></Column>
            <Note name="note" text="y" visible="{open}" />
            """);
        // Counting starts after opening, so the first evaluation is not included.
        var switches = 0;
        node.Find("seen")!.ActiveChanged += _ => switches++;
        // Level 9 makes the condition be asked again, but the answer stays true, so nothing below
        // may be switched off and on.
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
        // Rows become children of the Column itself, between the labels before and after the
        // Repeat. With count in place of list, row is the number, starting at 0.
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
        // Descending by level puts B before A, and row.Index counts the shown order, not that of
        // the list.
        Assert.Equal(["first", "0: B in X", "1: A in X", "last", "end", "0", "1"], Texts(node));
        // This takes away A, first in the list but last on the screen, so B has to become the last
        // row without being made the first anew.
        model.villages.RemoveAt(0);
        Frame();
        Assert.Equal(["first", "0: B in X", "last", "end", "0", "1"], Texts(node));
        Assert.Empty(Failures);
    }

    [Fact]
    public void The_rows_of_a_list_out_of_several_are_ordered_and_filtered()
    {
        var (model, node) = Open("""<Repeat list="{groups[chosen]}" order="{row/level}" descending="true" filter="{IsSmall()}"><Label text="{row/name}" /></Repeat>""");
        model.groups.AddRange([[new() { name = "X" }], [.. model.villages, new() { name = "C", level = 3 }]]);
        // The groups are filled before this index points at the second one. Its C has level 3 and
        // is dropped by the filter, leaving B and A in descending order.
        model.chosen = 1;
        Frame();
        Assert.Equal(["B", "A"], Texts(node));
        // Changing the index alone swaps the whole list, with no Frame in between.
        model.chosen = 0;
        Assert.Equal(["X"], Texts(node));
        Assert.Empty(Failures);
    }

    [Fact]
    public void What_the_player_types_goes_back()
    {
        var (model, node) = Open("""<TextField text="{both:title}" /><Label text="{title}" />""");
        node.GetInChildren<TextField>().Single().Insert("abc");
        // The prefix both: writes the typed text into the model, and the label proves that the
        // model then tells its other readers.
        Assert.Equal(("abc", "abc"), (model.title, Texts(node).Single()));
    }
}
