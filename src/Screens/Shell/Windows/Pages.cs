using Velmora.Screens.Kit;

namespace Velmora.Screens.Shell;

/// <summary>Where a window shows the pages of its tabs: the room that is left under them.</summary>
public sealed class Pages : Component
{
    protected override void OnAdding()
    {
        Node.GetOrAdd<Box>();
        Node.GetOrAdd<Clip>();
        // While one page turns into the next, both are half transparent: the scene must not shine through.
        Node.GetOrAdd<Surface>().Kind = SurfaceKind.Page;
        var element = Node.GetOrAdd<LayoutElement>();
        (element.PreferredHeight, element.FlexibleHeight) = (0, 1);
    }
}
