using Velmora.Engine;

namespace Velmora.Pictures;

/// <summary>A picture of the catalogue, with the sizes in which it has been drawn.</summary>
internal sealed class BakedPicture(string name, Recipe recipe, Baker? baker) : LatePicture
{
    private const int Smallest = 32;
    private const int Largest = 2048;

    private readonly SortedList<int, SKImage> images = [];
    private readonly HashSet<int> ordered = [];

    public override SKSize Size => recipe.Size;

    public override Vector2 Pivot => recipe.Pivot;

    public override bool IsThere => images.Count > 0;

    public override Picture? StandIn => recipe.StandIn is { } other ? Find(other) : null;

    protected override SKImage? Find(int width, int height, out bool isRight)
    {
        // Few sizes serve all: the next larger one is shrunk.
        var size = Smallest;
        while (size < Math.Min(Largest, MathF.Max(width, height * recipe.Size.Width / recipe.Size.Height) - 0.5f))
            size = int.IsPow2(size) ? size * 3 / 2 : size * 4 / 3;
        isRight = images.TryGetValue(size, out var image) || baker is null;
        if (isRight)
        {
            baker?.Shelf.Use(this, size);
            return image;
        }
        if (ordered.Add(size))
            baker!.Order(new(name, recipe, size, done => Take(size, done)));
        return images.Count > 0 ? images.Values[^1] : null;
    }

    /// <summary>Makes room; when it is shown again, it comes from its file.</summary>
    public void Forget(int size)
    {
        images.Remove(size);
        ordered.Remove(size);
    }

    private void Take(int size, SKImage image)
    {
        images[size] = image;
        baker!.Shelf.Add(this, size, image.Info.BytesSize);
        Came();
    }
}
