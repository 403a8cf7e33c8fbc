namespace DODezade.BBCodes;

/// <summary>A piece of a text with signs in it: words, or a view that stands between them.</summary>
public readonly record struct TextPart
{
    public TextPart(string? text) => StringValue = text ?? "";

    public TextPart(Node view) => SceneNode = view;

    public enum Type
    {
        String = 0,
        Object = 1,
    }

    public string? StringValue { get; }

    public Node? SceneNode { get; }

    public Type CurrentType => SceneNode is null ? Type.String : Type.Object;
}
