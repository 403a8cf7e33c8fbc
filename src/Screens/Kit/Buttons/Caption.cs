namespace Velmora.Screens.Kit;

/// <summary>Words beside a control: a press on them presses it.</summary>
public sealed class Caption : Component, IPointerClick
{
    [Stored] public Control? Of { get; set; }

    public void OnPointerClick(PointerEvent pointer) => Of?.Click();
}
