using Velmora.Engine;

namespace Velmora.Framework;

/// <summary>What the links of the text beside it do. A tap next to them goes to whoever is above.</summary>
public sealed class TextLinks : Behaviour, IPointerClick
{
    private readonly Dictionary<string, Action> links = [];

    public void Set(string id, Action open) => links[id] = open;

    public void Remove(string id) => links.Remove(id);

    public void OnPointerClick(PointerEvent pointer)
    {
        if (Node.Get<Label>()?.FindLink(pointer.Position) is { } id && links.TryGetValue(id, out var open))
            Guard.Run(open, this);
        else
            Interaction.Send<IPointerClick>(Node.Parent, pointer, static (handler, pointer) => handler.OnPointerClick(pointer));
    }
}
