using Velmora.Engine;

namespace Velmora.Screens.Shell;

/// <summary>Where a window shows the pages of its tabs: the room that is left under them.</summary>
public sealed class Pages : Component
{
    protected override void OnAdding()
    {
        Node.GetOrAdd<Box>();
        Node.GetOrAdd<Clip>();
        var element = Node.GetOrAdd<LayoutElement>();
        (element.PreferredHeight, element.FlexibleHeight) = (0, 1);
    }
}
