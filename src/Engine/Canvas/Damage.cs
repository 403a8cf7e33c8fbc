using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>Where the picture on the screen is no longer right: the places where changed boxes were seen, and where they are now.</summary>
internal static class Damage
{
    private const int MostThings = 64;
    private const int MostParts = 12;

    private static readonly List<Box> Boxes = [];
    private static readonly List<WorldGraphic> Graphics = [];
    private static readonly List<SKRectI> Parts = [];
    private static int changedGraphics;
    private static bool isEverything = true;

    /// <summary>Nobody knows what else may look different.</summary>
    public static bool IsEverything => isEverything;

    public static bool IsAny => isEverything || IsWorldMoved || Boxes.Count > 0 || Graphics.Count > 0;

    /// <summary>A camera sees the world differently. The canvases before it still look the same.</summary>
    public static bool IsWorldMoved { get; private set; }

    /// <summary>Counts up with everything that may be elsewhere now, be seen or hidden, or answer the pointer differently.</summary>
    public static int Changes { get; private set; }

    /// <summary>Counts up with everything in the world that may be elsewhere now, or look different while it doesn't merely stir.</summary>
    public static int WorldChanges { get; private set; }

    /// <summary>Counts up with all that is no mere decoration: several frames in a row in which it does are a movement.</summary>
    public static int Movements { get; private set; }

    /// <summary>What changes now only decorates, and needs no more than a few frames a second.</summary>
    public static bool IsDecoration { get; set; }

    public static void Everything()
    {
        Note();
        WorldChanges++;
        isEverything = true;
        Forget();
    }

    public static void MoveWorld()
    {
        Note();
        WorldChanges++;
        IsWorldMoved = true;
    }

    public static void Add(Box box)
    {
        Note();
        if (isEverything || (!box.IsDamaged && IsInWorld(box)))
            WorldChanges++;
        if (isEverything || box.IsDamaged)
            return;
        if (Boxes.Count == MostThings)
        {
            Everything();
            return;
        }
        box.IsDamaged = true;
        Boxes.Add(box);
    }

    public static void Add(WorldGraphic graphic)
    {
        Note();
        WorldChanges++;
        if (isEverything || graphic is { IsDamaged: true, OnlyStirs: false })
            return;
        if (changedGraphics == MostThings)
        {
            Everything();
            return;
        }
        changedGraphics++;
        graphic.OnlyStirs = false;
        Mark(graphic);
    }

    /// <summary>It looks different, but where it is, and nothing else does. However many do, each is drawn alone.</summary>
    public static void Stir(WorldGraphic graphic)
    {
        if (isEverything || graphic.IsDamaged || graphic.Seen.Width <= 0)
            return;
        graphic.OnlyStirs = true;
        Mark(graphic);
    }

    /// <summary>A node of the world was moved, and takes along what is below it.</summary>
    public static void AddWorld(Node node)
    {
        WorldChanges++;
        foreach (var component in node.ComponentList)
        {
            if (component is WorldGraphic graphic)
                Add(graphic);
            else if (component is Camera)
                MoveWorld();
            else if (component is Canvas)
                Everything();
        }
        for (var i = 0; i < node.ChildList.Count && !isEverything; i++)
            AddWorld(node.ChildList[i]);
    }

    /// <summary>The pixels to draw again, in few rectangles that don't overlap; from now on nothing is damaged.</summary>
    /// <param name="world">Where the one camera sees the world. Without it, or with several, nobody knows where things of the world are.</param>
    public static List<SKRectI> Take(in Matrix3x2 view, SKRect area, WorldPlace? world)
    {
        ForgetKept();
        isEverything |= IsWorldMoved || (world is null && (Graphics.Count > 0 || Boxes.Exists(IsInWorld)));
        Parts.Clear();
        for (var i = 0; i < Boxes.Count && !isEverything; i++)
        {
            var isInWorld = IsInWorld(Boxes[i]);
            Join(isInWorld ? world!.Value.ToSurface(Boxes[i].Seen) : Boxes[i].Seen, area);
            if (Boxes[i].Node.Active)
                Join(PlaceOf(Boxes[i].Node, isInWorld ? world!.Value.Matrix : view), area);
        }
        for (var i = 0; i < Graphics.Count && !isEverything; i++)
        {
            Join(world!.Value.ToSurface(Graphics[i].Seen), area);
            if (Graphics[i].IsRunning)
                Join(PlaceOf(Graphics[i], world.Value.Matrix), area);
        }
        if (isEverything)
        {
            Parts.Clear();
            Parts.Add(SKRectI.Ceiling(area, true));
        }
        Forget();
        isEverything = IsWorldMoved = false;
        return Parts;
    }

    /// <summary>Tells kept pixels of the world what they no longer show; to be called before <see cref="Take"/>.</summary>
    public static void MarkWorld(WorldPixels pixels)
    {
        if (isEverything)
        {
            pixels.Miss();
            return;
        }
        foreach (var graphic in Graphics)
        {
            if (graphic.OnlyStirs)
            {
                pixels.Stir(graphic);
                continue;
            }
            pixels.Miss(graphic.Seen);
            if (graphic.IsRunning)
                pixels.Miss(PlaceOf(graphic, pixels.Place.FromOrigin));
        }
        foreach (var box in Boxes)
        {
            if (!IsInWorld(box))
                continue;
            pixels.Miss(box.Seen);
            if (box.Node.Active)
                pixels.Miss(PlaceOf(box.Node, pixels.Place.FromOrigin));
        }
    }

    private static void Mark(WorldGraphic graphic)
    {
        if (graphic.IsDamaged)
            return;
        graphic.IsDamaged = true;
        Graphics.Add(graphic);
    }

    private static void Note()
    {
        Changes++;
        if (!IsDecoration)
            Movements++;
    }

    private static void ForgetKept()
    {
        var isAll = isEverything;
        for (var i = 0; i < Boxes.Count && !isAll; i++)
        {
            if (Boxes[i].Node.GetInParents<Canvas>() is { } canvas)
                canvas.Root.Kept.Forget();
            else
                // What is gone may have stood anywhere.
                isAll = true;
        }

        foreach (var canvas in Canvas.Roots)
        {
            if (isAll)
                canvas.Kept.Forget();
            else if (!IsWorldMoved)
                canvas.Kept.Release();
        }
    }

    private static void Forget()
    {
        foreach (var box in Boxes)
            box.IsDamaged = false;
        Boxes.Clear();
        foreach (var graphic in Graphics)
            graphic.IsDamaged = false;
        Graphics.Clear();
        changedGraphics = 0;
    }

    private static bool IsInWorld(Box box) => box.Node.GetInParents<Canvas>() is { Root.IsInWorld: true };

    private static SKRect PlaceOf(WorldGraphic graphic, in Matrix3x2 view) => Painter.Cover(graphic.LocalArea, Painter.WorldPlaceOf(graphic.Node) * view);

    private static SKRect PlaceOf(Node node, in Matrix3x2 view)
    {
        var place = Painter.Cover(node.Get<Box>()!.Reach, Painter.WorldPlaceOf(node) * view);
        for (var above = node; above is not null; above = above.Parent)
        {
            foreach (var component in above.ComponentList)
            {
                if (component is Clip { IsRunning: true } or ScrollView { IsRunning: true })
                    place.Intersect(Painter.Cover(above.Get<Box>()!.Reach, Painter.WorldPlaceOf(above) * view));
            }
        }
        return place;
    }

    private static void Join(SKRect place, SKRect area)
    {
        place.Intersect(area);
        if (place.IsEmpty)
            return;
        // Soft edges reach into the next pixel.
        var part = SKRectI.Ceiling(SKRect.Inflate(place, 1, 1), true);
        for (var i = 0; i < Parts.Count; i++)
        {
            if (!Parts[i].IntersectsWithInclusive(part) && Parts.Count < MostParts)
                continue;
            part = SKRectI.Union(part, Parts[i]);
            Parts.RemoveAt(i);
            i = -1;
        }
        Parts.Add(part);
    }
}
