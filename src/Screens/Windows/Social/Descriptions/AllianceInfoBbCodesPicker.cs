/*
 * Offers a fixed list of codes that show news, losses, statistics or diplomacy of the alliance
 * within a text. The popup that opens it passes a callback to Setup; a click hands the example of
 * the chosen code to that callback, confirms it with a message and hides the picker. Each code is
 * wrapped in a model that the template can show.
 */
using DODezade.BBCodes;

namespace DODezade.UIComponents.Windows.AllianceInfo;

/// <summary>Signs that show something of the alliance in its texts.</summary>
public sealed class AllianceInfoBbCodesPicker : DetailWindowController
{
    private Action<string>? onCodeSelected;

    [ObservableValue] public List<AllianceBbCode>? bbCodes { get; private set => Set(ref field, value); }

    public void Setup(Action<string> callback)
    {
        ArgumentNullException.ThrowIfNull(callback);
        // The order here is the order of the list.
        bbCodes =
        [
            new(new BBCodeNews()), new(new BBCodeCasualties()), new(new BBCodeAllianceStats()), new(new BBCodeStatsFigthingPoints()),
            new(new BBCodesDiplomacy()), new(new BBCodesAlly()), new(new BBCodesNap()), new(new BBCodesWar()),
        ];
        onCodeSelected = callback;
    }

    [UICallable]
    public void CodeClicked(AllianceBbCode code)
    {
        ArgumentNullException.ThrowIfNull(code);
        // What gets inserted is the example of the code, not its name or description.
        onCodeSelected?.Invoke(code.Code.Example);
        Toasts.Success("alliance_bbCodeAdded");
        Hide();
    }

    [WindowSample(DetailWindows.AllianceInfoBbCodesPicker)]
    private static void ShowSample() =>
        Opener.ShowPopup<AllianceInfoBbCodesPicker>(DetailWindows.AllianceInfoBbCodesPicker, static picker => picker.Setup(static _ => { }));

    /// <summary>
    /// Name and description are read once when the wrapper is made and do not change afterwards.
    /// </summary>
    public sealed class AllianceBbCode(IBBCodeInsertable code) : ObservableModel
    {
        public IBBCodeInsertable Code { get; } = code;

        [ObservableValue] public string name { get; } = code.Name;

        [ObservableValue] public string extraInfo { get; } = code.Description;
    }
}
