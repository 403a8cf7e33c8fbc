using Velmora.Framework;

namespace Velmora.Screens.Texts;

/// <summary>Views that stand between words.</summary>
internal static class TextViews
{
    /// <summary>A view file by its name, as wide and high as what is in it; none when there is no such file.</summary>
    public static Node? Make(string name, Action<Node> setup)
    {
        if (!ViewLibrary.Contains(name))
            return null;
        var node = new Node(name);
        node.Add<Row>();
        setup(ViewLibrary.Make(name, node));
        return node;
    }
}
