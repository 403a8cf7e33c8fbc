/*
 * Turns the XML of a view file into a tree of elements, with attributes and line numbers, without
 * asking what the names mean. Read opens the XML reader, and ReadElement walks it depth first, one
 * call per element, moving the same reader forward. Broken XML and text between elements both end
 * in a ViewException with a single fault, as reading stops at the first one.
 */
using System.IO;
using System.Xml;

namespace Velmora.Framework;

public sealed record ViewAttribute(string Name, string Value, int Line);

/// <summary>An element as it stands in a view file.</summary>
public sealed record ViewElement(string Name, int Line, IReadOnlyList<ViewAttribute> Attributes, IReadOnlyList<ViewElement> Children)
{
    public ViewAttribute? Find(string name) => Attributes.FirstOrDefault(attribute => Same(attribute.Name, name));

    public bool Is(string name) => Same(Name, name);

    private static bool Same(string left, string right) => string.Equals(left, right, StringComparison.OrdinalIgnoreCase);
}

/// <summary>A view file, read but not yet understood.</summary>
public sealed record ViewFile(string Name, ViewElement Root)
{
    public static ViewFile Read(string name, TextReader text)
    {
        using var reader = XmlReader.Create(text, new() { DtdProcessing = DtdProcessing.Prohibit, IgnoreComments = true, IgnoreProcessingInstructions = true });
        try
        {
            reader.MoveToContent();
            return new(name, ReadElement(name, reader));
        }
        catch (XmlException exception)
        {
            throw new ViewException([new(name, exception.LineNumber, exception.Message)]);
        }
    }

    private static ViewElement ReadElement(string file, XmlReader reader)
    {
        var lines = (IXmlLineInfo)reader;
        // Taken before the attributes are visited: there the reader tells the attribute's name and
        // line, and no longer whether the element is empty.
        var (name, line, isEmpty) = (reader.Name, lines.LineNumber, reader.IsEmptyElement);
        var attributes = new List<ViewAttribute>();
        while (reader.MoveToNextAttribute())
            attributes.Add(new(reader.Name, reader.Value, lines.LineNumber));
        var children = new List<ViewElement>();
        // An empty element has no end tag, so looking for one would swallow its siblings. A nested
        // call stops at the end of its own element, and this Read goes on behind it.
        while (!isEmpty && reader.Read() && reader.NodeType != XmlNodeType.EndElement)
        {
            if (reader.NodeType == XmlNodeType.Element)
                children.Add(ReadElement(file, reader));
            else if (reader.NodeType == XmlNodeType.Text)
                throw new ViewException([new(file, lines.LineNumber, $"\"{reader.Value.Trim()}\" stands between elements. Texts are attributes: <Label text=\"...\" />.")]);
        }

        return new(name, line, attributes, children);
    }
}
