namespace Velmora.Engine;

/// <summary>A picture that is chosen by its name and looked up when it is first shown, or one that has none.</summary>
internal sealed class PictureChoice
{
    private Picture? found;

    public string Source { get; private set; } = "";

    public Picture? Given { get; private set; }

    public Picture? Shown => Given ?? (found ??= Source.Length > 0 ? Picture.Get(Source) : null);

    /// <summary>Whether that is another one.</summary>
    public bool Choose(string? name)
    {
        if (Source == (name ?? ""))
            return false;
        (Source, Given, found) = (name ?? "", null, null);
        return true;
    }

    /// <inheritdoc cref="Choose(string?)"/>
    public bool Choose(Picture? picture)
    {
        if (Given == picture)
            return false;
        Given = picture;
        return true;
    }
}
