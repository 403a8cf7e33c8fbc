namespace Velmora.Engine;

public enum TextFace
{
    /// <summary>Everything that is read, and all numbers that change: its digits have one width.</summary>
    Text,

    /// <summary>Headings. A title with letters that this face lacks is set in the text face as a whole.</summary>
    Title,
}
