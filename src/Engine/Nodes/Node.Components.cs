namespace Velmora.Engine;

public sealed partial class Node
{
    private readonly List<Component> components = [];

    /// <summary>In the order in which they were added.</summary>
    public IReadOnlyList<Component> Components => components;

    public T Add<T>() where T : Component, new() => (T)Add(new T());

    public Component Add(Type type) => Add((Component)Activator.CreateInstance(type, true)!);

    /// <summary>Adds a component that was just made; on an active node it is created and enabled before this returns.</summary>
    public Component Add(Component component)
    {
        if (component.IsAttached)
            throw new InvalidOperationException($"{component} has a node already.");
        component.Node = this;
        component.OnAdding();
        components.Add(component);
        Refresh(component);
        return component;
    }

    /// <summary>By class, base class or interface.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in components)
        {
            if (component is T found)
                return found;
        }
        return null;
    }

    /// <summary>By the short name of its class, as view files and stored paths say it.</summary>
    public Component? Get(string typeName)
    {
        foreach (var component in components)
        {
            for (var type = component.GetType(); type is not null && type != typeof(Component); type = type.BaseType)
            {
                if (type.Name == typeName)
                    return component;
            }
        }
        return null;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    public IEnumerable<T> GetAll<T>() where T : class => components.OfType<T>();

    /// <summary>On this node or the nearest one above that has it, inactive ones included.</summary>
    public T? GetInParents<T>() where T : class
    {
        for (var node = this; node is not null; node = node.parent)
        {
            if (node.Get<T>() is { } found)
                return found;
        }
        return null;
    }

    /// <summary>On this node and all below it, in the order in which they are drawn.</summary>
    public IEnumerable<T> GetInChildren<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        Collect(found, includeInactive);
        return found;
    }

    /// <summary>The first node of this name below, nearest level first.</summary>
    public Node? Find(string name)
    {
        foreach (var child in children)
        {
            if (child.Name == name)
                return child;
        }
        foreach (var child in children)
        {
            if (child.Find(name) is { } found)
                return found;
        }
        return null;
    }

    internal void Remove(Component component)
    {
        if (component.IsDestroyed)
            return;
        if (component is Behaviour { IsRunning: true } behaviour)
            Stop(behaviour);
        if (component.WasCreated || component.WorksAsleep)
            Guard.Run(component.OnDestroyed, component);
        (component as Behaviour)?.StopRoutines();
        component.IsDestroyed = true;
        components.Remove(component);
        departures++;
    }

    /// <summary>Brings one component in line with its node's state and its own switch.</summary>
    internal void Refresh(Component component)
    {
        if (component.IsDestroyed)
            return;
        if (active && !component.WasCreated)
        {
            component.WasCreated = true;
            Guard.Run(component.OnCreated, component);
        }
        if (component is not Behaviour behaviour || behaviour.IsDestroyed)
            return;
        var run = active && behaviour.Enabled;
        if (run && !behaviour.IsRunning)
        {
            behaviour.IsRunning = true;
            Stage.Enter(behaviour);
            Guard.Run(behaviour.OnEnabled, behaviour);
        }
        else if (!run && behaviour.IsRunning)
            Stop(behaviour);
        if (!active)
            behaviour.StopRoutines();
    }

    private static void Stop(Behaviour behaviour)
    {
        behaviour.IsRunning = false;
        Stage.Leave(behaviour);
        Guard.Run(behaviour.OnDisabled, behaviour);
    }

    private void Collect<T>(List<T> found, bool includeInactive) where T : class
    {
        if (!includeInactive && !active)
            return;
        foreach (var component in components)
        {
            if (component is T wanted)
                found.Add(wanted);
        }
        foreach (var child in children)
            child.Collect(found, includeInactive);
    }
}
