namespace Velmora.Engine;

/// <summary>A tree that is never shown itself; what is shown are its copies.</summary>
public sealed class Blueprint
{
    private readonly Func<Node> make;
    private Node? template;

    public Blueprint(Node template) : this(template.Name, () => template)
    {
    }

    /// <summary>The tree is put together when the first copy is asked for.</summary>
    public Blueprint(string name, Func<Node> make)
    {
        Name = name;
        this.make = make;
    }

    public string Name { get; }

    public Node Template => template ??= make();

    /// <summary>Everything in the copy has been created and enabled when this returns, if its place is active.</summary>
    public Node Make(Node parent) => Template.Copy(parent);

    public Node Make(Scene scene)
    {
        var copy = Template.Copy();
        copy.EnterScene(scene);
        return copy;
    }
}
