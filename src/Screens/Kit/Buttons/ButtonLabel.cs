using Velmora.Engine;

namespace Velmora.Screens.Kit;

/// <summary>The text on a button. It is never cut: first it shrinks a little, then it takes two lines.</summary>
public sealed class ButtonLabel : Label
{
    private const float LeastSize = 17;

    [Stored] private float size = 19;
    [Stored] private int boldness = 700;

    public ButtonLabel()
    {
        Align = HorizontalAlign.Center;
        Set(isInTwoLines: false);
    }

    public int Boldness
    {
        get => boldness;
        set
        {
            boldness = value;
            Set(isInTwoLines: false);
            Fit();
        }
    }

    public void SetSize(float value)
    {
        size = value;
        Set(isInTwoLines: false);
        Fit();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Box.Resized += Fit;
        TextChanged += _ => Fit();
        Fit();
    }

    private void Fit()
    {
        if (!Node.Active)
            return;
        // It always asks for one full line, so that it goes back to that when there is room again.
        Node.GetOrAdd<LayoutElement>().PreferredWidth = MathF.Ceiling(new TextLayout(Text, Format with { Size = size, LineHeight = 0, MaxLines = 1 }).Width);
        var least = new TextLayout(Text, Format with { Size = MathF.Min(size, LeastSize), LineHeight = 0, MaxLines = 1 });
        Set(isInTwoLines: least.Width > Box.Width + 0.01f);
    }

    private void Set(bool isInTwoLines)
    {
        Format = isInTwoLines
            ? new() { Size = 16, LineHeight = 19, Weight = boldness, MaxLines = 2 }
            : new() { Size = size, Weight = boldness, MaxLines = 1 };
        MinSize = isInTwoLines ? 11 : MathF.Min(size, LeastSize);
    }
}
