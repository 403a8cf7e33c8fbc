using System.IO;
using SharpYaml;
using SharpYaml.Serialization;

namespace Velmora.ContractGenerator.Commands;

/// <summary>A parsed YAML file; knows the line of everything in it.</summary>
public sealed class YamlFile
{
    private readonly string path;

    public YamlFile(string path)
    {
        this.path = path;
        var stream = new YamlStream();
        try
        {
            using var text = File.OpenText(path);
            stream.Load(text);
        }
        catch (YamlException error)
        {
            throw new ContractException(new(path, error.Start.Line + 1, error.Start.Column + 1), error.Message);
        }

        Root = stream.Documents is [var document, ..] && document.RootNode is YamlMappingNode root
            ? root
            : throw new ContractException(new(path, 1, 1), "The file is empty; it should be an OpenAPI description.");
    }

    public YamlMappingNode Root { get; }

    public Place PlaceOf(YamlNode node) => new(path, node.Start.Line + 1, node.Start.Column + 1);

    public ContractException Fault(YamlNode node, string message) => new(PlaceOf(node), message);

    public static YamlNode? Find(YamlNode? node, params ReadOnlySpan<string> keys)
    {
        foreach (var key in keys)
            node = node is YamlMappingNode map && map.Children.TryGetValue(new YamlScalarNode(key), out var next) ? next : null;
        return node;
    }

    public static string? Text(YamlNode? node, params ReadOnlySpan<string> keys) => (Find(node, keys) as YamlScalarNode)?.Value;

    public string Need(YamlNode node, string key) =>
        Text(node, key) ?? throw Fault(node, $"\"{key}\" is missing here.");

    public static IEnumerable<(string Key, YamlNode Value)> Members(YamlNode? node) =>
        (node as YamlMappingNode)?.Children.Select(child => (((YamlScalarNode)child.Key).Value, child.Value)) ?? [];

    public static IEnumerable<YamlNode> Items(YamlNode? node) => (node as YamlSequenceNode)?.Children ?? [];
}
