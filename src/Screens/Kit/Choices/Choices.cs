namespace Velmora.Screens.Kit;

/// <summary>Several things of which one is chosen, side by side. Arrow keys go from one to the next.</summary>
public abstract class Choices : Graphic, IKeys
{
    [Stored] private int chosen;
    private double chosenAt = double.NegativeInfinity;

    /// <summary>The number of the chosen one: its own, or its place, counted from 0.</summary>
    public int Chosen
    {
        get => chosen;
        set
        {
            if (chosen == value)
                return;
            chosen = value;
            ShowChosen();
            if (ChosenChanged is not null)
                Guard.Run(ChosenChanged, value, this);
        }
    }

    /// <summary>A press on the chosen one takes the choice back, to 0; a double click doesn't.</summary>
    [Stored] public bool CanLift { get; set; }

    public event Action<int>? ChosenChanged;

    public void OnKey(KeyEvent key)
    {
        var step = key.Key switch { Key.Left => -1, Key.Right => 1, _ => 0 } * (Screen.IsRightToLeft ? -1 : 1);
        var shown = All.Where(static choice => choice.Node.ActiveSelf && choice.Interactable).ToList();
        var next = shown.FindIndex(choice => NumberOf(choice) == chosen) + step;
        if (step == 0 || next < 0 || next >= shown.Count)
            return;
        key.Used = true;
        Focus.Set(shown[next].Node);
        // What it leads to may take the keys.
        shown[next].Click();
    }

    internal void Choose(Choice choice)
    {
        var number = NumberOf(choice);
        if (number != chosen)
            (chosenAt, Chosen) = (Clock.GameTime, number);
        else if (CanLift && !Interaction.IsSecondClick(chosenAt))
            Chosen = 0;
    }

    internal bool IsChosen(Choice choice) => NumberOf(choice) == chosen;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ShowChosen();
    }

    private IEnumerable<Choice> All => Node.Children.Select(static child => child.Get<Choice>()).OfType<Choice>();

    private int NumberOf(Choice choice)
    {
        if (choice.Number >= 0)
            return choice.Number;
        var number = 0;
        foreach (var other in All)
        {
            if (ReferenceEquals(other, choice))
                break;
            number++;
        }

        return number;
    }

    protected virtual void ShowChosen()
    {
        foreach (var choice in All)
            choice.IsChosen = IsChosen(choice);
    }
}
