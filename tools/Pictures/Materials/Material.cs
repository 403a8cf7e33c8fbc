namespace Velmora.Pictures;

/// <summary>Writes colour, height, gloss and glow of one point.</summary>
public delegate void Pattern(Material material, ref Surface point);

/// <summary>A pattern with its colours.</summary>
public sealed record Material
{
    public Material(Pattern pattern, string a, string? b = null, string? c = null)
    {
        Pattern = pattern;
        A = Light(a);
        B = b is null ? A : Light(b);
        C = c is null ? B : Light(c);
    }

    /// <summary>For patterns that bring their own colours.</summary>
    public Material(Pattern pattern) => Pattern = pattern;

    public Pattern Pattern { get; init; }

    public Vector3 A { get; init; }

    public Vector3 B { get; init; }

    public Vector3 C { get; init; }

    /// <summary>How large the pattern is; 1 is its natural size.</summary>
    public float Size { get; init; } = 1;

    /// <summary>How deep its joints and folds look; 0 for smooth things, which are also drawn faster.</summary>
    public float Relief { get; init; } = 1;

    public float Gloss { get; init; }

    /// <summary>Over this distance the relief is measured, in units.</summary>
    public float Grain { get; init; } = 0.015f;

    public Joint Joint { get; init; }

    public void Look(ref Surface point)
    {
        (point.Height, point.Gloss, point.Glow) = (0, Gloss, default);
        var (u, v) = (point.U, point.V);
        (point.U, point.V) = (u / Size, v / Size);
        Pattern(this, ref point);
        (point.U, point.V) = (u, v);
    }
}

/// <summary>Between faces of the same joint no contour is drawn.</summary>
public enum Joint
{
    None,
    Leaves,
    Flesh,
}
