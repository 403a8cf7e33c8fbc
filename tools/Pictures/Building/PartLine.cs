/*
 * Turns one indented line of the buildings table into a part that can be asked for its stage and
 * then built. The constructor splits the text at spaces, takes an optional stage limit, the part's
 * name and its place, and sorts the remaining pieces by how they begin. Build later hands this
 * object to the function found for the name, which can read sizes, words and door back from it.
 */
using System.Globalization;

namespace Velmora.Pictures;

/// <summary>One line of the table of buildings.</summary>
public sealed class PartLine
{
    private readonly HashSet<string> words = [];
    private readonly float[] sizes = [];
    private readonly Action<Builder, PartLine> build;
    /// <summary>
    /// The first stage counts, the last does not; without a limit the part stands from stage 0 on.
    /// </summary>
    private readonly int from, until = int.MaxValue;

    /// <summary>Reads the line; a fault is told with what is wrong in it.</summary>
    public PartLine(string text)
    {
        var pieces = text.Split(' ', StringSplitOptions.RemoveEmptyEntries).ToList();
        if (pieces[0].EndsWith(':'))
        {
            // "2:" shows a part from stage 2 on and "<2:" in stages 0 and 1, so two such lines
            // swap one part for another without gap or overlap.
            var limit = pieces[0].TrimEnd(':');
            if (limit.StartsWith('<'))
                until = (int)Number(limit[1..]);
            else
                from = (int)Number(limit);
            pieces.RemoveAt(0);
        }
        if (pieces.Count < 2)
            throw new FormatException($"\"{text}\" needs a part and its place.");
        Name = pieces[0];
        build = BuildingParts.Find(Name);
        var place = Numbers(pieces[1]);
        Place = V(place[0], place[1], place.Length > 2 ? place[2] : 0);
        foreach (var piece in pieces.Skip(2))
        {
            // "door=" must be tested before the letters, or it would end among the words. Whatever
            // fits no test is read as sizes, and a second list replaces the first.
            if (piece.StartsWith('@'))
                Turn = Number(piece[1..]);
            else if (piece.StartsWith('*'))
                Scale = Number(piece[1..]);
            else if (piece.StartsWith('#'))
                Colour = piece;
            else if (piece.StartsWith("door=", StringComparison.Ordinal))
                Door = Number(piece[5..]);
            else if (char.IsLetter(piece[0]))
                words.Add(piece);
            else
                sizes = Numbers(piece);
        }
    }

    public string Name { get; }

    public Vector3 Place { get; }

    public float Turn { get; }

    public float Scale { get; } = 1;

    public string? Colour { get; }

    /// <summary>Where the door is, along the front.</summary>
    public float Door { get; }

    /// <summary>One of the sizes, as they stand in the line.</summary>
    public float this[int size] => size < sizes.Length ? sizes[size] : throw new FormatException($"The part \"{Name}\" needs {size + 1} sizes.");

    public int Count => sizes.Length;

    public bool Has(string word) => words.Contains(word);

    public bool IsIn(int stage) => stage >= from && stage < until;

    public void Build(Builder builder)
    {
        using var _ = builder.At(Place, Turn, Scale);
        build(builder, this);
    }

    private static float[] Numbers(string text) => Array.ConvertAll(text.Split(','), Number);

    private static float Number(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : throw new FormatException($"\"{text}\" is no number.");
}
