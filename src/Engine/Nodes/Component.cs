using System.Diagnostics.CodeAnalysis;

namespace Velmora.Engine;

/// <summary>One ability of a node. It lives and dies with it.</summary>
public abstract class Component : EngineObject
{
    private Node? node;

    /// <summary>The node that carries this component. It stays readable after the end, for those who log or clean up.</summary>
    public Node Node
    {
        get => node ?? throw new InvalidOperationException($"{GetType().Name} is on no node yet: make it with Node.Add.");
        internal set => node = value;
    }

    internal bool IsAttached => node is not null;

    internal bool WasCreated { get; set; }

    /// <summary>On every node, asleep or not, just before it takes its place: time to add what it can't be without.</summary>
    protected internal virtual void OnAdding()
    {
    }

    /// <summary>Once, when the node is active for the first time; before <see cref="Behaviour.OnEnabled"/>.</summary>
    protected internal virtual void OnCreated()
    {
    }

    /// <summary>It does something on nodes that were never shown, too, and so it hears of its end there.</summary>
    protected internal virtual bool WorksAsleep => false;

    /// <summary>Once, at the end; for a component that was never created only if it <see cref="WorksAsleep"/>. Steps here must bear being called twice.</summary>
    protected internal virtual void OnDestroyed()
    {
    }

    /// <summary>The component of this kind on the same node.</summary>
    public T Sibling<T>() where T : class =>
        Node.Get<T>() ?? throw new InvalidOperationException($"{GetType().Name} needs a {typeof(T).Name} beside it on \"{Node.Path}\".");

    public bool TrySibling<T>([NotNullWhen(true)] out T? found) where T : class => (found = Node.Get<T>()) is not null;

    public void Destroy() => Stage.DestroyAtFrameEnd(this);

    public void DestroyNow() => Node.Remove(this);

    public override string ToString() => $"{GetType().Name} on {(node is null ? "no node" : node.Path)}";
}
