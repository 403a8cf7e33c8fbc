using System.Collections;

namespace Velmora.Screens.Kit;

/// <summary>Says that it takes longer, once it does, unless the sign in the middle of the screen says so already.</summary>
public sealed class LateText : Text
{
    private const float Patience = 2;

    private static bool IsSaid => StageServiceProvider.Instance?.GetService<ISharedUIService>()?.WaitForBackendScreenController is { isAwaited: true };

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
        while (true)
        {
            Color = IsSaid ? color.WithAlpha(0) : color;
            yield return null;
        }
    }
}
