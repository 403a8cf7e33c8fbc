namespace Velmora.ContractGenerator;

/// <summary>Where in the contract something is said. Lines and columns count from 1.</summary>
public readonly record struct Place(string File, int Line, int Column)
{
    public static Place In(string file, string text, int position)
    {
        var before = text.AsSpan(0, Math.Clamp(position, 0, text.Length));
        return new(file, before.Count('\n') + 1, before.Length - (before.LastIndexOf('\n') + 1) + 1);
    }
}
