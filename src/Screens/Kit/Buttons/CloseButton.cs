using RADadedudev.PointerExtension;

namespace Velmora.Screens.Kit;

/// <summary>The round button at the end of a head. Escape presses the topmost one, or the arrow beside it that only goes one step back.</summary>
public sealed class CloseButton : IconButton, ICancel
{
    [Stored] public bool IsBack { get; set; }

    public void OnCancel()
    {
        var arrow = Node.Parent?.Children.Select(static node => node.Get<CloseButton>()).FirstOrDefault(static button => button is { IsBack: true });
        PointerDatabinding.ForgetClick();
        (arrow ?? this).Click();
    }

    protected override void OnCreated()
    {
        if (Icon.Length == 0)
            Icon = "glyphs/close";
        (Kind, Round) = (ButtonKind.OnInk, true);
        base.OnCreated();
    }
}
