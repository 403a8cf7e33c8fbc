namespace Velmora.Screens.Kit;

/// <summary>The text on a button. It is never cut: first it shrinks a little, then it takes two lines.</summary>
public sealed class ButtonLabel : Label
{
    private const float LeastSize = 17;
    private const float LeastSizeInTwoLines = 11;

    public ButtonLabel()
    {
        Align = HorizontalAlign.Center;
        Set(size: 19);
    }

    protected override (TextFormat Format, float MinSize)? Crowded =>
        (new() { Size = 16, LineHeight = 19, Weight = Weight, MaxLines = 2 }, LeastSizeInTwoLines);

    public void Set(float size, int weight = 700)
    {
        Format = new() { Size = size, Weight = weight, MaxLines = 1 };
        MinSize = MathF.Min(size, LeastSize);
    }
}
