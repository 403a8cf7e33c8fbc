using Velmora.Engine;

namespace Velmora.Pictures;

/// <summary>A picture of the catalogue, with the sizes in which it has been drawn.</summary>
internal sealed class BakedPicture(string name, Recipe recipe, Baker? baker) : LatePicture
{
    private readonly SortedList<int, SKImage> images = [];
    private readonly HashSet<int> ordered = [];
    private bool isDelayed;

    public override SKSize Size => recipe.Size;

    public override Vector2 Pivot => recipe.Pivot;

    /// <summary>None while it may still come out of a file: that is a matter of one or two frames.</summary>
    public override Picture? StandIn => isDelayed ? recipe.StandIns.Where(IsAtHand).Select(Find).FirstOrDefault() : null;

    protected override SKImage? Find(int width, int height, out bool isRight)
    {
        var size = Sizes.For(MathF.Max(width, height * recipe.Size.Width / recipe.Size.Height));
        isRight = images.TryGetValue(size, out var image) || baker is null;
        if (isRight)
        {
            baker?.Shelf.Use(this, size);
            return image;
        }
        if (ordered.Add(size))
            baker!.Order(new(name, recipe, size) { Done = Take, Delayed = Delay });
        return images.Count > 0 ? images.Values[^1] : null;
    }

    public bool IsThereSmaller(int size) => images.Count > 0 && images.Keys[0] < size;

    /// <summary>Makes room; when it is shown again, it comes from its file.</summary>
    public void Forget(int size)
    {
        if (images.Remove(size, out var image))
            image.Dispose();
        ordered.Remove(size);
    }

    private bool IsAtHand(string other) => other != Name && (FirstPictures.Has(other) || Find(other) is BakedPicture { images.Count: > 0 });

    private void Take(int size, SKImage image)
    {
        if (!images.TryAdd(size, image))
        {
            image.Dispose();
            return;
        }
        baker!.Shelf.Add(this, size, image.Info.BytesSize);
        Came();
    }

    private void Delay()
    {
        isDelayed = true;
        Redraw();
    }
}
