using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>Something that can be seen in the world, through a camera.</summary>
public abstract class WorldGraphic : Behaviour
{
    internal static readonly List<WorldGraphic> Running = [];

    /// <summary>Higher ones lie in front; of equal ones the nearer, then the later.</summary>
    [Stored] public int Order { get; set => Set(ref field, value); }

    /// <summary>With its opacity.</summary>
    [Stored] public SKColor Color { get; set => Set(ref field, value); } = SKColors.White;

    /// <summary>The point of it (0 to 1, y up) that lies on the node's place.</summary>
    [Stored] public Vector2 Pivot { get; set => Set(ref field, value); } = new(0.5f);

    /// <summary>In units of its node.</summary>
    public abstract Vector2 Extent { get; }

    /// <summary>The upright rectangle in the world that it covers.</summary>
    public Rect WorldBounds
    {
        get
        {
            var cover = Painter.Cover(LocalArea, Painter.WorldPlaceOf(Node));
            return new(cover.Left, -cover.Bottom, cover.Width, cover.Height);
        }
    }

    /// <summary>Where it was when it was drawn last, in pixels of the surface.</summary>
    internal SKRect Seen { get; set; }

    internal bool IsDamaged { get; set; }

    /// <summary>It is damaged, but still in its place; see <see cref="Surroundings"/>.</summary>
    internal bool OnlyStirs { get; set; }

    /// <summary>Of those that stir.</summary>
    internal Surroundings? Surroundings { get; set; }

    /// <summary>The size of the pictures with which it was drawn last.</summary>
    internal float DrawnStep { get; set; }

    /// <summary>The one that it should have.</summary>
    internal float NextStep { get; set; }

    /// <summary>Relative to the node's place, y down.</summary>
    internal SKRect LocalArea => SKRect.Create(-Pivot.X * Extent.X, (Pivot.Y - 1) * Extent.Y, Extent.X, Extent.Y);

    /// <summary>
    /// Draws with y down, in canvas units as large as it appears on the screen or a little larger.
    /// It is called for every picture of the world, so what takes long should be kept.
    /// </summary>
    protected internal abstract void Draw(SKCanvas canvas, SKRect area);

    internal void DrawAgain() => Changed();

    internal void PictureCame()
    {
        OnPictureCame();
        Changed();
    }

    /// <summary>A picture that was not ready when this was drawn is there now.</summary>
    protected virtual void OnPictureCame()
    {
    }

    protected void Changed()
    {
        if (IsRunning)
            Damage.Add(this);
    }

    /// <summary>The same for what stirs all day in its own place and only decorates: the window stays calm.</summary>
    protected void Stirred()
    {
        if (IsRunning)
            Damage.Stir(this);
    }

    protected internal override void OnEnabled()
    {
        Running.Add(this);
        Changed();
    }

    protected internal override void OnDisabled()
    {
        Running.Remove(this);
        Surroundings?.Forget();
        Surroundings = null;
        Damage.Add(this);
    }

    protected void Set<T>(ref T member, T value)
    {
        if (EqualityComparer<T>.Default.Equals(member, value))
            return;
        member = value;
        Changed();
    }
}
