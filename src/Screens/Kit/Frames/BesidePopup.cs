namespace Velmora.Screens.Kit;

/// <summary>A tap beside a popup closes it as its round button does. Where something can be entered it does nothing: a slip would lose that.</summary>
public sealed class BesidePopup : Behaviour, IPointerClick
{
    private double openedAt;

    public void OnPointerClick(PointerEvent pointer)
    {
        var popup = Node.Parent!;
        if (Interaction.IsSecondClick(openedAt) || CanEnter<TextField>() || CanEnter<Toggle>() || CanEnter<Slider>())
            return;
        popup.GetInChildren<CloseButton>().FirstOrDefault(static button => button.IsRunning)?.Click();

        bool CanEnter<T>() where T : Behaviour => popup.GetInChildren<T>().Any(static field => field.IsRunning);
    }

    protected override void OnEnabled() => openedAt = Clock.GameTime;
}
