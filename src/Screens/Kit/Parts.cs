using System.Diagnostics.CodeAnalysis;

namespace Velmora.Screens.Kit;

/// <summary>Nodes inside a control that are only made when somebody wants them.</summary>
internal static class Parts
{
    /// <summary>The part, made if it is missing; the field holding it must be stored, so that copies find theirs.</summary>
    public static T Need<T>(this Component owner, [NotNull] ref T? part, string name, Node? under = null) where T : Component, new()
    {
        if (part is not null)
            return part;
        var node = new Node(name);
        part = node.Add<T>();
        node.SetParent(under ?? owner.Node);
        return part;
    }

    /// <summary>Shows or hides a part, and makes it only to show it.</summary>
    public static void Show<T>(this Component owner, ref T? part, bool isShown, string name) where T : Component, new()
    {
        if (isShown)
            owner.Need(ref part, name);
        part?.Node.SetActive(isShown);
    }

    /// <summary>The order in which they are read, whatever order they were made in.</summary>
    public static void Order(params ReadOnlySpan<Component?> parts)
    {
        var index = 0;
        foreach (var part in parts)
        {
            if (part is not null)
                part.Node.SiblingIndex = index++;
        }
    }
}
