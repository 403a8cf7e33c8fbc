namespace Velmora.Screens.Kit;

/// <summary>One of several; a press chooses it.</summary>
public abstract class Choice : Control
{
    [Stored] private bool isChosen;

    /// <summary>What <see cref="Choices.Chosen"/> is when this one is chosen; negative for its place in the row.</summary>
    [Stored]
    public int Number
    {
        get;
        set
        {
            field = value;
            FollowChosen();
        }
    } = -1;

    public bool IsChosen
    {
        get => isChosen;
        set
        {
            if (isChosen == value)
                return;
            isChosen = value;
            StateChanged();
        }
    }

    protected override bool CanClick => Interactable;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        FollowChosen();
    }

    protected override void OnClick()
    {
        Node.Parent?.Get<Choices>()?.Choose(this);
        base.OnClick();
    }

    private void FollowChosen()
    {
        if (IsRunning && Node.Parent?.Get<Choices>() is { } choices)
            IsChosen = choices.IsChosen(this);
    }
}
