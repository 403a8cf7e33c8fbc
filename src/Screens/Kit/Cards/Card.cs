using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>A sheet on the page; what belongs together stands on one, from top to bottom.</summary>
public sealed class Card : Graphic
{
    [Stored] public CardKind Kind { get; set => Set(ref field, value); }

    [Stored] public float Radius { get; set => Set(ref field, value); } = 16;

    /// <summary>The colour of a seal, along the side.</summary>
    [Stored] public SealKind? Stripe { get; set => Set(ref field, value); }

    protected override float Overhang => 18;

    protected override void OnAdding()
    {
        base.OnAdding();
        var column = Node.GetOrAdd<Column>();
        (column.Padding, column.Gap) = (14, 10);
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        Kind.Look(Radius).Draw(canvas, area);
        if (Stripe is { } stripe)
            Cards.DrawStripe(canvas, area, Radius, stripe);
        if (Kind == CardKind.Free)
            Cards.DrawDashes(canvas, area, Radius);
    }
}
