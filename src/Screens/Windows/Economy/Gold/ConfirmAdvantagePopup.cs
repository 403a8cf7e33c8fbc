namespace DODezade.UIComponents.Windows.GoldShop;

/// <summary>Asks before gold goes into something that lasts for some days.</summary>
public class ConfirmAdvantagePopup : DetailWindowController
{
    private Func<Promise>? book;

    [ObservableValue] public GoldAdvantage? advantage { get; private set => Set(ref field, value); }

    public static void Ask(GoldAdvantage advantage, Func<Promise> whenConfirmed) =>
        Opener.ShowPopup<ConfirmAdvantagePopup>(DetailWindows.ConfirmAdvantagePopup, popup => (popup.advantage, popup.book) = (advantage, whenConfirmed));

    [UICallable]
    public void Book()
    {
        var agreed = book;
        // Whoever taps on while the question closes has agreed once.
        book = null;
        Hide();
        agreed?.Invoke().Done();
    }

    [WindowSample(DetailWindows.ConfirmAdvantagePopup)]
    private static void ShowSample() => Ask(new() { type = RestAPI.Model.SetAutoProlongationRequestBody.FeatureEnum.Plus, goldCost = 10 }, static () => Promise.Resolved());
}
