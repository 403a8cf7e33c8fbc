using System.Collections;

namespace Velmora.Screens.Kit;

/// <summary>Says that it takes longer, once it does.</summary>
public sealed class LateText : Text
{
    private const float Patience = 2;

    public LateText() => (Role, Align) = (TextRole.Second, HorizontalAlign.Center);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StartRoutine(ShowLater());
    }

    private IEnumerator ShowLater()
    {
        var color = Palette.SecondText;
        Color = color.WithAlpha(0);
        yield return Wait.Seconds(Patience);
        Color = color;
    }
}
