namespace Velmora.Pictures;

/// <summary>
/// One field with all that grows and stands on it. Places are told as units to the right of the middle of the village, and
/// further back.
/// </summary>
public abstract class Field
{
    private const float UnitSize = VillageLayout.UnitSize;

    private readonly Mask soft, core;
    private readonly Vector2 origin;

    protected Field(Tribe tribe, int slot, int stage)
    {
        (Slot, Stage) = (slot, stage);
        Build = tribe.MakeBuilder(slot * 37 + tribe.Number, stage);
        var outline = FieldPlan.Outline(slot);
        var middle = FieldPlan.MiddleOf(slot);
        Size = SizeOf(slot);
        origin = new Vector2(Size.Width, Size.Height) / 2 - middle;
        soft = new(Size.Width, Size.Height, 4.5f, (canvas, paint) => DrawOutline(canvas, paint, outline, middle, 0.05f));
        core = new(Size.Width, Size.Height, 7, (canvas, paint) => DrawOutline(canvas, paint, outline, middle, 0.16f));
        (MiddleRight, MiddleBack) = (middle.X / UnitSize, -middle.Y / UnitSize * 2);
        (Left, Right) = (outline.Min(static corner => corner.X) / UnitSize, outline.Max(static corner => corner.X) / UnitSize);
        (Front, Back) = (-outline.Max(static corner => corner.Y) / UnitSize * 2, -outline.Min(static corner => corner.Y) / UnitSize * 2);
    }

    /// <summary>In canvas units; the middle of the field is the middle of the picture.</summary>
    public SKSize Size { get; }

    protected int Slot { get; }

    protected int Stage { get; }

    protected Builder Build { get; }

    protected float MiddleRight { get; }

    protected float MiddleBack { get; }

    protected float Left { get; }

    protected float Right { get; }

    protected float Front { get; }

    protected float Back { get; }

    /// <summary>How strongly the soil stands out.</summary>
    protected virtual float Relief => 0.6f;

    /// <summary>Makes fields of a type, for a tribe, a slot and a stage.</summary>
    public static Func<Tribe, int, int, Field> MakerOf(int type) => type switch
    {
        1 => static (tribe, slot, stage) => new WoodField(tribe, slot, stage),
        2 => static (tribe, slot, stage) => new ClayField(tribe, slot, stage),
        3 => static (tribe, slot, stage) => new IronField(tribe, slot, stage),
        _ => static (tribe, slot, stage) => new CropField(tribe, slot, stage),
    };

    /// <summary>Room for the outline, and above it for trees and peaks.</summary>
    public static SKSize SizeOf(int slot)
    {
        var (outline, middle) = (FieldPlan.Outline(slot), FieldPlan.MiddleOf(slot));
        return new(
            2 * MathF.Ceiling(outline.Max(corner => MathF.Abs(corner.X - middle.X)) + 20),
            2 * MathF.Ceiling(outline.Max(corner => MathF.Max(corner.Y - middle.Y + 13, middle.Y - corner.Y + 52))));
    }

    public SKBitmap Draw(Lighting light, float scale)
    {
        Grow();
        var ground = new Material((Material _, ref Surface point) =>
        {
            Soil(ref point);
            point.Alpha = Cover(point.Place);
            point.Color *= 1 - point.Alpha * (1 - point.Alpha);
        })
        {
            Relief = Relief,
            Grain = 0.03f,
        };
        var view = Viewpoint.Village((int)(Size.Width * scale), (int)(Size.Height * scale), UnitSize * scale, origin.X * scale, origin.Y * scale);
        return new Shot(Build, view) { Ground = ground, Quality = new() { SkyRays = 32, SunRays = 8 } }.Draw(light);
    }

    /// <summary>Builds everything that stands on the field.</summary>
    protected abstract void Grow();

    /// <summary>Writes colour and height of the bare ground.</summary>
    protected abstract void Soil(ref Surface point);

    /// <summary>1 well inside the field, 0 at its border.</summary>
    protected float Inside(float right, float back) => core.At(OnPicture(right, back));

    /// <summary>1 nearly up to the border.</summary>
    protected float Within(float right, float back) => soft.At(OnPicture(right, back));

    /// <summary>Places on an uneven grid, back to front, where the field is at least so far from its border.</summary>
    protected IEnumerable<(float Right, float Back)> Places(float step, float least)
    {
        for (var back = Back; back > Front; back -= step * 1.5f)
        {
            for (var right = Left; right < Right; right += step)
            {
                var (x, y) = (right + Build.Any(-0.45f, 0.45f) * step, back + Build.Any(-0.45f, 0.45f) * step * 1.5f);
                if (Inside(x, y) > least)
                    yield return (x, y);
            }
        }
    }

    /// <summary>Land with heights of its own, for pits and hills.</summary>
    protected void Land(Func<float, float, float> height, Pattern pattern, float step)
    {
        var material = new Material((Material m, ref Surface point) =>
        {
            pattern(m, ref point);
            point.Alpha = Cover(point.Place);
        })
        {
            Relief = 0.8f,
            Grain = 0.03f,
            Joint = Joint.Flesh,
        };
        Build.Terrain((int)((Right - Left) / step) + 2, (int)((Back - Front) / step) + 2, (i, j) =>
        {
            var (right, back) = (Left + i * step, Front + j * step);
            return Within(right, back) > 0.01f ? VillageLayout.OnGround(right, back, height(right, back)) : null;
        }, material);
    }

    protected Model.Placement At(float right, float back, float z = 0, float turn = 0, float scale = 1) =>
        Build.At(VillageLayout.OnGround(right, back, z), turn, scale);

    /// <summary>How much of the soil is seen: all of it inside, none outside, with a ragged edge.</summary>
    private float Cover(Vector3 place)
    {
        var (x, y) = (place.X, place.Y);
        var screen = VillageLayout.OnScreen(place) - VillageLayout.Middle + origin;
        var ragged = (Clouds(x * 0.55f, y * 0.55f, Slot + 7, 2) - 0.5f) * 0.5f + (Spots(x * 3.1f, y * 3.1f, Slot) - 0.5f) * 0.20f + (Spots(x * 9, y * 9, Slot + 2) - 0.5f) * 0.14f;
        return Numbers.Step(0.42f, 0.60f, soft.At(screen) + ragged);
    }

    private Vector2 OnPicture(float right, float back) => origin + new Vector2(right, -back / 2) * UnitSize;

    /// <summary>The outline, drawn in by a share and with round corners.</summary>
    private void DrawOutline(SKCanvas canvas, SKPaint paint, Vector2[] outline, Vector2 middle, float inset)
    {
        const float round = 0.72f;
        Vector2 Corner(int i) => Vector2.Lerp(outline[i % outline.Length], middle, inset) + origin;
        using var path = new SKPathBuilder();
        var start = (Corner(0) + Corner(1)) / 2;
        path.MoveTo(start.X, start.Y);
        for (var i = 1; i <= outline.Length; i++)
        {
            var corner = Corner(i);
            var (before, after) = (Vector2.Lerp((Corner(i - 1) + corner) / 2, corner, round), Vector2.Lerp((Corner(i + 1) + corner) / 2, corner, round));
            path.LineTo(before.X, before.Y);
            path.QuadTo(corner.X, corner.Y, after.X, after.Y);
        }
        path.Close();
        using var shape = path.Detach();
        canvas.DrawPath(shape, paint);
    }
}
