namespace Velmora.Screens.Kit;

/// <summary>A press beside a small control means it: the text after a tick box.</summary>
public sealed class Presses : Behaviour, IPointerClick
{
    [Stored] public Control? Target { get; set; }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (!IsMissing(Target))
            Target.Click();
    }
}
