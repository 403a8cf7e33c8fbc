using System.Numerics;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>Draws what a camera sees, back to front: graphics, and canvases that stand in the world.</summary>
internal static class WorldPainter
{
    private const double SecondsForNewSizes = 0.002;

    /// <summary>Pictures are stretched by up to a tenth, which nobody sees, before they take their next step. Steps are half octaves.</summary>
    private const float UnseenGrowth = 0.27f;

    /// <summary>All that the camera saw when it was asked last, back to front.</summary>
    private static readonly List<Item> Items = [];
    private static (Camera Camera, WorldPlace Place, SKRect Visible, SKPoint Corner, int WorldChanges) known;

    /// <summary>How often it was asked, so that others know whether they have kept something old.</summary>
    private static int found;

    private static readonly Comparison<Item> BackToFront = static (left, right) =>
        left.Order != right.Order ? left.Order.CompareTo(right.Order)
        : left.Depth != right.Depth ? right.Depth.CompareTo(left.Depth)
        : left.Turn.CompareTo(right.Turn);

    /// <summary>Those that wait for pictures of their size.</summary>
    private static readonly HashSet<WorldGraphic> Soft = [];

    /// <summary>For those who only want that something is kept that was drawn.</summary>
    private static readonly SKCanvas Nowhere = new(new SKBitmap(1, 1));

    /// <summary>How much finer the screen is than what is painted now: a sketch asks for no sizes of its own.</summary>
    private static float fineness = 1;

    private static double spent;
    private static int frame;

    /// <summary>The next picture is a better one.</summary>
    public static bool IsAnySoft => Soft.Count > 0;

    private readonly record struct Item(int Order, float Depth, int Turn, Behaviour Thing, Matrix3x2 Matrix, SKRect Cover);

    public static void Paint(SKCanvas surface, Camera camera, WorldPlace place, SKRect visible, SKRect damage)
    {
        See(camera, place, visible);
        Paint(surface, 0, Items.Count, damage);
        BakedGraphic.Prepare();
    }

    /// <summary>Draws one graphic that stirs in its place, between what lies behind and before it; false when all must be drawn there.</summary>
    public static bool PaintAlone(SKCanvas surface, Camera camera, WorldPlace place, SKRect visible, WorldGraphic graphic)
    {
        See(camera, place, visible);
        var index = Items.FindIndex(item => item.Thing == graphic);
        if (index < 0)
            return true;
        // Soft edges reach into the next pixel.
        var part = SKRectI.Ceiling(SKRect.Intersect(SKRect.Inflate(Items[index].Cover, 1, 1), visible), true);
        if (part.IsEmpty)
            return true;
        if (graphic.Surroundings is not { } surroundings)
        {
            // Others may have kept it as something that doesn't stir.
            found++;
            graphic.Surroundings = surroundings = new();
        }
        if (!surroundings.IsKnown(found))
            return false;
        if (!surroundings.IsKept)
        {
            // Two that stir over each other can't be told apart.
            if (Items.Exists(item => item.Thing != graphic && item.Thing is WorldGraphic { Surroundings: not null } && item.Cover.IntersectsWith(part)))
                return false;
            surroundings.Keep(part, canvas => PaintBehind(canvas, camera, index, part), canvas => Paint(canvas, index + 1, Items.Count, part));
        }
        surroundings.Draw(surface, () => Draw(surface, graphic, Items[index].Matrix));
        return true;
    }

    /// <summary>Brings some of those that look soft into their size; they are drawn again. To be called before each picture.</summary>
    public static void Sharpen()
    {
        if (KeptWorld.IsZooming)
            Soft.Clear();
        for (var start = Clock.Precise; Soft.Count > 0 && Clock.Precise < start + SecondsForNewSizes;)
        {
            var graphic = Soft.First();
            Soft.Remove(graphic);
            if (!graphic.IsRunning)
                continue;
            graphic.DrawnStep = graphic.NextStep;
            Draw(Nowhere, graphic, SKRect.Create(graphic.LocalArea.Width * graphic.DrawnStep, graphic.LocalArea.Height * graphic.DrawnStep));
            graphic.DrawAgain();
        }
    }

    public static void Clear()
    {
        Soft.Clear();
        Items.Clear();
        known = default;
    }

    /// <summary>Looks again, if anything may be elsewhere. Smoke comes and goes many times a second, while all things stay where they are.</summary>
    private static void See(Camera camera, WorldPlace place, SKRect visible)
    {
        if (frame != Clock.FrameCount)
            (frame, spent) = (Clock.FrameCount, 0);
        fineness = (float)(camera.OnSurface.Scale / place.Scale);
        var now = (camera, place, visible, Painter.Corner, Damage.WorldChanges);
        if (known == now)
            return;
        known = now;
        found++;
        Find(camera, place.Matrix, visible);
    }

    private static void Find(Camera camera, in Matrix3x2 view, SKRect visible)
    {
        Items.Clear();
        var near = BakedGraphic.Near(visible);
        foreach (var graphic in WorldGraphic.Running)
        {
            if (!camera.Sees(graphic.Node) || graphic.Color.Alpha == 0)
            {
                graphic.Seen = default;
                continue;
            }
            var world = graphic.Node.WorldMatrix;
            var matrix = Painter.Flatten(world) * view;
            var cover = Painter.Cover(graphic.LocalArea, matrix);
            graphic.Seen = Painter.Seen(SKRect.Intersect(cover, visible));
            if (cover.IntersectsWith(near))
                Items.Add(new(graphic.Order, world.M43, Items.Count, graphic, matrix, cover));
        }
        foreach (var canvas in Canvas.Roots)
        {
            if (!canvas.IsInWorld || !camera.Sees(canvas.Node))
                continue;
            var matrix = Painter.WorldPlaceOf(canvas.Node.Parent) * view;
            var cover = Painter.Cover(canvas.Box.Reach, Painter.PlaceOf(canvas.Node) * matrix);
            if (cover.IntersectsWith(visible))
                Items.Add(new(canvas.Order, canvas.Node.WorldPosition.Z, Items.Count, canvas, matrix, cover));
        }
        Items.Sort(BackToFront);
    }

    private static void PaintBehind(SKCanvas surface, Camera camera, int end, SKRect damage)
    {
        surface.DrawColor(camera.Background, SKBlendMode.SrcOver);
        Paint(surface, 0, end, damage);
    }

    /// <summary>Some of the items that were found, where the surface is damaged.</summary>
    private static void Paint(SKCanvas surface, int first, int end, SKRect damage)
    {
        var near = BakedGraphic.Near(known.Visible);
        for (var i = first; i < end; i++)
        {
            var item = Items[i];
            if (item.Thing is BakedGraphic baked)
                baked.Copy(surface, known.Place, damage, near);
            else if (!item.Cover.IntersectsWith(damage))
                continue;
            else if (item.Thing is WorldGraphic graphic)
                Draw(surface, graphic, item.Matrix);
            else
                Painter.Paint(surface, item.Thing.Node, item.Matrix, known.Visible, damage);
        }
    }

    private static void Draw(SKCanvas surface, WorldGraphic graphic, in Matrix3x2 matrix)
    {
        // Pictures are kept for the size in which they are drawn. While the camera comes nearer they grow in few steps.
        var size = MathF.Sqrt(MathF.Abs(matrix.GetDeterminant())) / Screen.Scale * fineness;
        if (size <= 0)
            return;
        var step = MathF.Pow(2, MathF.Ceiling(MathF.Log2(size) * 2 - UnseenGrowth) / 2);
        if (step != graphic.DrawnStep && graphic.DrawnStep > 0 && (KeptWorld.IsZooming || spent >= SecondsForNewSizes))
        {
            // All of them take their next step at once; those for which there is no time look a little soft until a later frame.
            graphic.NextStep = step;
            step = graphic.DrawnStep;
            if (!KeptWorld.IsZooming)
                Soft.Add(graphic);
            LatePicture.Misses++;
        }

        graphic.DrawnStep = step;
        var (made, start) = (Baked.Made, Clock.Precise);
        var area = graphic.LocalArea;
        var restore = surface.Save();
        surface.SetMatrix(Painter.ToSkia(Matrix3x2.CreateScale(1 / step) * Matrix3x2.CreateTranslation(area.Left, area.Top) * matrix));
        Draw(surface, graphic, SKRect.Create(area.Width * step, area.Height * step));
        surface.RestoreToCount(restore);
        if (made != Baked.Made)
            spent += Clock.Precise - start;
    }

    private static void Draw(SKCanvas surface, WorldGraphic graphic, SKRect area)
    {
        LatePicture.Viewer = graphic;
        try
        {
            graphic.Draw(surface, area);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, graphic);
        }
        LatePicture.Viewer = null;
    }
}
