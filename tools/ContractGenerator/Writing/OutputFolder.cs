using System.IO;

namespace Velmora.ContractGenerator.Writing;

/// <summary>The generated files. Writes only what changed and deletes what is no longer made, so that a small change stays one.</summary>
public sealed class OutputFolder(string path)
{
    private readonly HashSet<string> made = new(StringComparer.Ordinal);

    public int Written { get; private set; }

    public void Add(string name, CodeFile code)
    {
        var file = Path.Combine(path, name + ".cs");
        if (!made.Add(file))
            throw new InvalidOperationException($"Two things are called {name}.");
        var text = code.ToString();
        if (File.Exists(file) && File.ReadAllText(file) == text)
            return;
        Directory.CreateDirectory(path);
        File.WriteAllText(file, text);
        Written++;
    }

    public void DeleteOthers()
    {
        if (!Directory.Exists(path))
            return;
        foreach (var file in Directory.EnumerateFiles(path, "*.cs").Where(file => !made.Contains(file)))
            File.Delete(file);
    }
}
