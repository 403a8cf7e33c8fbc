/*
 * Checks two things about view files: that a saved file replaces what is on screen while the view
 * models live on, and that a broken one names all its faults at once. The first test lets the
 * library watch the folder and changes files through Save, which waits for the reload. The second
 * builds a broken view and compares the lines and words of the exception.
 */
using System.IO;
using Velmora.Engine;
using Velmora.Framework;
using Velmora.Tests.Framework.Binding;

namespace Velmora.Tests.Framework.Views;

public sealed class ViewFileTests : ViewFrames
{
    [Fact]
    public void A_saved_file_takes_the_place_of_the_old_one_and_view_models_stay()
    {
        // A file becomes a component by its name: "kit/hint" is used as Hint in the next view.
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
        // The same object, so the title set before the reload is still there for the new label to
        // show.
        Assert.Same(model, node.Get<WindowModel>());

        // A file that can't be built must leave the old view standing and log one failure with
        // file and line.
        Save("kit/hint", """<Column><Lable /></Column>""");
        Assert.Equal(["new title", "more"], Texts(node));
        Assert.Contains("kit/hint.xml, line 1: there is no component class Lable", Assert.Single(Failures).Text);
    }

    // The file system tells when it likes.
    private void Save(string name, string xml)
    {
        File.WriteAllText(Path.Combine(folder, name + ".xml"), xml);
        var before = ViewLibrary.Reloads;
        // Runs what waits in Later and then looks at the count, over and over. Ten seconds without
        // a reload fail the test.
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
        // Only parts are compared, so the list of what Label has may grow.
        Assert.Contains(faults, static fault => fault.Contains("Label has no sise; there is ") && fault.Contains("Size"));
        Assert.Contains("view.xml, line 3: there is no component class Lable.", faults);
        Assert.Contains("view.xml, line 4: \"middle\" is no Align; there are Start, Centre, End, Stretch.", faults);
        Assert.Contains("view.xml, line 5: \"Opn\" ends at \"Opn()\". WindowModel has IsSmall(), Open().", faults);
        Assert.Contains("view.xml, line 6: Open() takes Village which, not 0 values.", faults);
    }
}
