using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>Something that can be seen on a canvas. It is drawn once, kept, and drawn again only after it changed.</summary>
public abstract class Graphic : Behaviour
{
    private SKPicture? kept;
    private int keptVersion;
    private float knownReach;

    [Stored] public SKColor Color { get; set => Set(ref field, value); } = SKColors.White;

    /// <summary>The pointer can hit it; what lies behind it then gets nothing.</summary>
    [Stored]
    public bool IsTarget { get; set; } = true;

    /// <summary>How far outside its box the pointer still hits it, for signs that are smaller than a finger.</summary>
    [Stored] public float HitMargin { get; set => Set(ref field, value); }

    public Box Box => Sibling<Box>();

    /// <summary>Shadows and rings may reach this far beyond the box.</summary>
    protected internal virtual float Overhang => 24;

    /// <summary>
    /// Draws with y down; the area starts at 0, 0, the upper left corner of the box.
    /// The result is kept, so nothing here may depend on the moment; <see cref="Screen.Scale"/> tells how fine pictures must be.
    /// </summary>
    protected abstract void Draw(SKCanvas canvas, SKRect area);

    /// <summary>It looks different now: draw it again.</summary>
    protected void Changed()
    {
        kept?.Dispose();
        kept = null;
        Show();
    }

    private void Show()
    {
        if (!IsRunning || Node.Get<Box>() is not { } box)
            return;
        Damage.Add(box);
        if (MathF.Max(Overhang, HitMargin) == knownReach)
            return;
        knownReach = MathF.Max(Overhang, HitMargin);
        box.ForgetReach();
    }

    /// <summary>Stores a setting, and draws again if it is another one.</summary>
    protected bool Set<T>(ref T member, T value)
    {
        if (EqualityComparer<T>.Default.Equals(member, value))
            return false;
        member = value;
        Changed();
        return true;
    }

    /// <summary>The same for what takes more or less room.</summary>
    protected void SetSized<T>(ref T member, T value)
    {
        if (Set(ref member, value))
            SizeChanged();
    }

    /// <summary>It wants another size now: lay out and draw again.</summary>
    protected void SizeChanged()
    {
        Changed();
        if (IsAttached)
            Node.Get<Box>()?.Remeasure();
    }

    /// <summary>Whether the pointer is on it, for shapes that are no rectangles; y down, as in <see cref="Draw"/>.</summary>
    protected internal virtual bool Covers(SKPoint point, SKRect area) =>
        point.X >= area.Left - HitMargin && point.X < area.Right + HitMargin &&
        point.Y >= area.Top - HitMargin && point.Y < area.Bottom + HitMargin;

    protected internal override void OnAdding() => Node.GetOrAdd<Box>();

    // What it looks like was kept while it was hidden.
    protected internal override void OnEnabled()
    {
        Show();
        Node.Get<Box>()?.Remeasure();
    }

    protected internal override void OnDisabled()
    {
        if (Node.Get<Box>() is not { } box)
            return;
        box.Remeasure();
        Damage.Add(box);
    }

    protected internal override void OnDestroyed() => kept?.Dispose();

    internal void Resized() => Changed();

    internal void PictureCame() => Changed();

    /// <summary>It is hidden, and takes no more room than it must; when it comes back it is drawn anew.</summary>
    internal virtual void ForgetLook()
    {
        kept?.Dispose();
        kept = null;
    }

    internal virtual void Paint(SKCanvas canvas, Vector2 size)
    {
        if (kept is null || keptVersion != Screen.Version)
            Keep(size);
        canvas.DrawPicture(kept);
    }

    private void Keep(Vector2 size)
    {
        kept?.Dispose();
        keptVersion = Screen.Version;
        var area = new SKRect(0, 0, size.X, size.Y);
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(SKRect.Inflate(area, Overhang, Overhang));
        LatePicture.Viewer = this;
        try
        {
            Draw(canvas, area);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
        }
        LatePicture.Viewer = null;
        kept = recorder.EndRecording();
    }
}
