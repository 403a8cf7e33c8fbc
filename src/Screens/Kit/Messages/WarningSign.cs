using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>The "!" in a disk that stands beside whatever is missing.</summary>
public sealed class WarningSign : Graphic
{
    [Stored] public Meaning Meaning { get; set => Set(ref field, value); } = Meaning.Missing;

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Size = new(24);
    }

    protected override void Draw(SKCanvas canvas, SKRect area) => Signs.DrawWarning(canvas, new(area.MidX, area.MidY), Meaning);
}
