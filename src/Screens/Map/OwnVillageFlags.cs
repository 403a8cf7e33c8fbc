using System.Numerics;
using SkiaSharp;
using Velmora.Screens.Kit;

namespace Velmora.Screens.Map;

/// <summary>A flag flies over each village of the player, so that he finds himself among all the others.</summary>
public sealed class OwnVillageFlags : Behaviour
{
    private readonly List<Node> flags = [];

    protected override void OnLateFrame()
    {
        if (StageServiceProvider.Get<ISceneService>().CurrentSceneStatus != SceneStatus.MapView || StageServiceProvider.Get<ICameraService>().CurrentCamera is not { } camera)
            return;
        var villages = OwnVillage.CollectionGetFromOwnPlayerVillages();
        while (flags.Count < villages.Count)
            flags.Add(MakeFlag());
        for (var i = 0; i < flags.Count; i++)
        {
            var village = i < villages.Count ? villages[i] : null;
            flags[i].SetActive(village is not null);
            if (village is not null && CellMarker.PlaceOf(village.x, village.y, camera) is var place && flags[i].Position != place)
                flags[i].Position = place;
        }
    }

    private Node MakeFlag()
    {
        var cell = new Node("own village", Node);
        new Node("flag", cell) { Position = new(0.3f, 0.76f, 0) }.Add<Flag>().Order = Flag.AboveClouds;
        return cell;
    }

    private sealed class Flag : WorldGraphic
    {
        public const int AboveClouds = 1050;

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
