using System.Numerics;
using DODezade.Map;
using SkiaSharp;
using Velmora.Screens.Kit;

namespace Velmora.Screens.Map;

/// <summary>A flag flies over each village of the player, so that he finds himself among all the others.</summary>
public sealed class OwnVillageFlags : Behaviour
{
    /// <summary>With more cells side by side the flags don't get smaller.</summary>
    private const float MostCells = 13;

    /// <summary>In the cell, on the roofs at its right: signs of troops stand at its left.</summary>
    private static readonly Vector3 Stand = new(0.58f, 0.45f, 0);

    /// <summary>In the flag.</summary>
    private static readonly Vector2 FootOfPole = new(0.15f, 0);

    private readonly List<Node> flags = [];
    private int known;

    protected override void OnLateFrame()
    {
        if (StageServiceProvider.Get<ISceneService>().CurrentSceneStatus != SceneStatus.MapView || StageServiceProvider.Get<ICameraService>().CurrentCamera is not { } camera)
            return;
        var villages = OwnVillage.CollectionGetFromOwnPlayerVillages();
        // One that has just been founded shows at once, and not when the map is asked for again.
        if (known > 0 && known != villages.Count)
            Sibling<MapBlocksManager>().AskAgain();
        known = villages.Count;
        while (flags.Count < villages.Count)
            flags.Add(MakeFlag());
        // From afar they would be specks.
        var scale = MathF.Max(1, MathF.Round(camera.Size * camera.Aspect * 2 / MostCells * 4) / 4);
        for (var i = 0; i < flags.Count; i++)
        {
            var village = i < villages.Count ? villages[i] : null;
            flags[i].SetActive(village is not null);
            if (village is not null && CellMarker.PlaceOf(village.x, village.y, camera) + Stand is var place && flags[i].Position != place)
                flags[i].Position = place;
            if (flags[i].Scale.X != scale)
                flags[i].Scale = new(scale);
        }
    }

    private Node MakeFlag()
    {
        var flag = new Node("flag", Node).Add<Flag>();
        (flag.Order, flag.Pivot) = (CellMarker.InFront + 1, FootOfPole);
        return flag.Node;
    }

    private sealed class Flag : WorldGraphic
    {
        public override Vector2 Extent => new(0.46f, 0.72f);

        protected override void Draw(SKCanvas canvas, SKRect area)
        {
            var unit = area.Width / 10;
            using var line = new SKPaint { Color = Palette.InkOutline, IsStroke = true, IsAntialias = true, StrokeWidth = unit * 0.9f, StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round };
            using var cloth = new SKPaint { Color = Palette.ClayOnInk, IsAntialias = true };
            var (pole, top) = (area.Left + unit * 1.5f, area.Top + unit);
            using var shape = new SKPathBuilder();
            shape.MoveTo(pole, top);
            shape.LineTo(pole + unit * 7.5f, top + unit * 2.6f);
            shape.LineTo(pole, top + unit * 5.4f);
            shape.Close();
            using var pennon = shape.Detach();
            canvas.DrawLine(pole, top, pole, area.Bottom - unit, line);
            canvas.DrawPath(pennon, cloth);
            canvas.DrawPath(pennon, line);
        }
    }
}
