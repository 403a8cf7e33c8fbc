namespace DODezade.Scripts.UIComponents.Windows.DailyQuestsWindow;

/// <summary>One quest in the list: its seal tells what is to be done.</summary>
public class DailyQuestRowController : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public QuestData? quest
    {
        get;
        set
        {
            if (Set(ref field, value))
                NotifyObservers(nameof(symbol));
        }
    }

    [ObservableValue]
    public string symbol => quest?.questId switch
    {
        // Numbers of quests without texts mean something else.
        _ when quest?.textSuffix is not { Length: > 0 } => "open-treasure-chest",
        1 => "swap-bag",
        2 => "flat-hammer",
        3 => "compass",
        4 => "trade",
        5 => "receive-money",
        6 => "broadsword",
        7 => "wheat",
        8 => "wolf-head",
        9 => "lyre",
        _ => "open-treasure-chest",
    };
}
