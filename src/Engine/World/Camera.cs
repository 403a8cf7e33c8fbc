using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>
/// Looks straight at a part of the world, which appears below all canvases of the screen.
/// Places on the screen are canvas units from its lower left corner.
/// </summary>
public sealed class Camera : Behaviour
{
    private const string MainTag = "MainCamera";

    internal static readonly List<Camera> Running = [];

    /// <summary>The first one on a node with the tag "MainCamera", else the first of all.</summary>
    public static Camera? Main
    {
        get
        {
            foreach (var camera in Running)
            {
                if (camera.Node.Tag == MainTag)
                    return camera;
            }
            return Running.Count > 0 ? Running[0] : null;
        }
    }

    /// <summary>Half of the height that it sees, in world units.</summary>
    [Stored] public float Size { get; set => Set(ref field, MathF.Max(value, 0.001f)); } = 5;

    /// <summary>Higher ones draw over lower ones.</summary>
    [Stored]
    public int Order
    {
        get;
        set
        {
            Set(ref field, value);
            if (Running.Remove(this))
                Insert();
        }
    }

    /// <summary>One bit for each layer of nodes that it sees.</summary>
    [Stored] public int Layers { get; set => Set(ref field, value); } = -1;

    /// <summary>Fills the screen before anything else; nothing when transparent.</summary>
    [Stored] public SKColor Background { get; set => Set(ref field, value); } = SKColors.Transparent;

    /// <summary>How far from the middle of the screen its own place appears, in canvas units.</summary>
    public Vector2 Shift { get; set => Set(ref field, value); }

    /// <summary>Width to height of what it sees.</summary>
    public float Aspect => Screen.Width / Screen.Height;

    /// <summary>Canvas units to one world unit.</summary>
    public float Zoom => Screen.Height / (2 * Size);

    /// <summary>The part of the world that can be seen.</summary>
    public Rect View
    {
        get
        {
            var half = new Vector2(Size * Aspect, Size);
            var corner = Place - half;
            return new(corner.X, corner.Y, half.X * 2, half.Y * 2);
        }
    }

    /// <summary>What appears in the middle of the screen.</summary>
    internal Vector2 Place => new Vector2(Node.WorldPosition.X, Node.WorldPosition.Y) - Shift / Zoom;

    public Vector2 ToWorld(Vector2 screen) => Place + (screen - new Vector2(Screen.Width, Screen.Height) / 2) / Zoom;

    public Vector2 ToScreen(Vector2 world) => (world - Place) * Zoom + new Vector2(Screen.Width, Screen.Height) / 2;

    /// <summary>What lies there in the world; of several the one that is drawn in front. Canvases don't hide it: ask <see cref="Hits"/> first.</summary>
    public HitArea? HitAt(Vector2 screen, int layers = -1) => HitArea.Top(ToWorld(screen), layers & Layers);

    protected internal override void OnEnabled() => Insert();

    protected internal override void OnDisabled()
    {
        Running.Remove(this);
        Screen.Redraw();
    }

    internal bool Sees(Node node) => (Layers >> node.Layer & 1) != 0;

    /// <summary>On whole pixels, so that a push moves everything by the same.</summary>
    internal WorldPlace OnSurface
    {
        get
        {
            var (scale, area) = ((double)Zoom * Screen.Scale, Screen.Area);
            return new(scale, Math.Round(Place.X * scale - area.Width / 2) - Math.Round(area.Left), Math.Round(-Place.Y * scale - area.Height / 2) - Math.Round(area.Top));
        }
    }

    internal void Paint(SKCanvas surface, WorldPlace place, SKRect area, SKRect damage)
    {
        if (Background.Alpha > 0)
        {
            surface.ResetMatrix();
            using var paint = new SKPaint { Color = Background };
            surface.DrawRect(area, paint);
        }
        WorldPainter.Paint(surface, this, place, area, damage);
    }

    private void Insert()
    {
        var index = Running.Count;
        while (index > 0 && Running[index - 1].Order > Order)
            index--;
        Running.Insert(index, this);
        Screen.Redraw();
    }

    private static void Set<T>(ref T member, T value) where T : struct, IEquatable<T>
    {
        if (member.Equals(value))
            return;
        member = value;
        Damage.MoveWorld();
    }
}
