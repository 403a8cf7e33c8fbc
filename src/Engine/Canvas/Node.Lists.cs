namespace Velmora.Engine;

public sealed partial class Node
{
    // Walking these costs no memory; walking their public faces does.
    internal List<Node> ChildList => children;

    internal List<Component> ComponentList => components;
}
