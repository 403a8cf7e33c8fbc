using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>The way through a flow of pages. What is done has a tick and leads back there.</summary>
public sealed class Steps : Choices
{
    protected override float Overhang => 0;

    protected override void OnAdding()
    {
        base.OnAdding();
        Box.Height = 46;
        Node.GetOrAdd<Row>().Gap = 8;
    }

    /// <summary>What lies between the old step and the new one looks different now, too.</summary>
    protected override void ShowChosen()
    {
        base.ShowChosen();
        foreach (var child in Node.Children)
            child.Get<Step>()?.ShowAgain();
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
    }
}
