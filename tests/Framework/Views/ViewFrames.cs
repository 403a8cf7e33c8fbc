/*
 * Gives view tests a folder of their own and short ways to write, build and read views. Write
 * stores a file and renews the library, Make builds a view from it, and Open adds a filled
 * WindowModel. The library's folder is static, so it is set anew for each test.
 */
using System.IO;
using Velmora.Engine;
using Velmora.Framework;
using Velmora.Tests.Framework.Binding;

namespace Velmora.Tests.Framework.Views;

/// <summary>A canvas, and a folder for the view files that a test writes.</summary>
public abstract class ViewFrames : TestFrames
{
    protected readonly string folder = Directory.CreateTempSubdirectory("views").FullName;
    protected readonly Node canvas;

    protected ViewFrames()
    {
        ViewLibrary.Folder = folder;
        canvas = NewNode("canvas");
    }

    public override void Dispose()
    {
        // The nodes go before the files they were built from.
        base.Dispose();
        Directory.Delete(folder, true);
    }

    protected void Write(string name, string xml)
    {
        var path = Path.Combine(folder, name + ".xml");
        // A name may hold a folder, as "kit/hint" does.
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, xml);
        ViewLibrary.Renew();
    }

    protected Node Make(string xml)
    {
        Write("view", xml);
        return ViewLibrary.Make("view", canvas);
    }

    protected (WindowModel Model, Node Node) Open(string content)
    {
        var node = Make($"<View controller=\"WindowModel\">{content}</View>");
        var model = node.Get<WindowModel>()!;
        model.village = new() { name = "Oakford", level = 3, weather = Weather.Wet };
        model.villages.AddRange([new() { name = "A", level = 1 }, new() { name = "B", level = 2 }]);
        // The model is filled after the view was built, so a frame has to bring its values into
        // the labels.
        Frame();
        Assert.Empty(Failures);
        return (model, node);
    }

    protected static string[] Texts(Node node) => [.. node.GetInChildren<Label>().Select(static label => label.Text)];
}
