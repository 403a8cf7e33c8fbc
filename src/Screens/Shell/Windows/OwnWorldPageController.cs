using DODezade.UIComponents.Windows;

namespace Velmora.Screens.Shell;

/// <summary>Help, terms and the like for a world on this device, in short parts with a title each.</summary>
public sealed class OwnWorldPageController : DetailWindowController
{
    private static readonly (string Address, string Name)[] Pages =
        [(WebPages.Answers, "help"), (WebPages.GameRules, "rules"), (WebPages.Terms, "terms"), (WebPages.Privacy, "privacy")];

    /// <summary>The middle of its texts' keys.</summary>
    [ObservableValue] public string page { get; private set => Set(ref field, value); } = "help";

    [ObservableValue] public ObservableList<int> parts { get; } = [];

    /// <summary>Some build in another way; 0 before the login.</summary>
    [ObservableValue] public int tribe { get; private set => Set(ref field, value); }

    /// <summary>Nothing for an address that has no such page.</summary>
    public static string? NameOf(string url) => Pages.FirstOrDefault(page => url.StartsWith(page.Address, StringComparison.Ordinal)).Name;

    public void Setup(string name)
    {
        (page, tribe) = (name, OwnPlayer.GetNoFetch().tribeId);
        parts.Clear();
        var texts = StageServiceProvider.Get<ILanguageService>().GetLanguageDictionary();
        for (var part = 1; texts.ContainsKey($"ownPage_{name}_{part}_title"); part++)
            parts.Add(part);
    }

    [WindowSample(DetailWindows.OwnWorldPage)]
    private static void ShowSample() =>
        Opener.ShowPopup<OwnWorldPageController>(DetailWindows.OwnWorldPage, static window => window.Setup("help"));
}
