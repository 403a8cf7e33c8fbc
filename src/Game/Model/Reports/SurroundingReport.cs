using System.Globalization;
using DODezade.RADadedudevExtensions.TextFilters;
using Velmora.Framework;

namespace DODezade.Generated.GraphQL;

public partial class SurroundingReport
{
    /// <summary>What the last sentence was made of.</summary>
    public static Dictionary<string, string?> replacementsForTranslation { get; } = [];

    /// <summary>In cells, from the village that the player looks at now.</summary>
    [ObservableValue]
    public float distance =>
        OwnVillage.GetCurrent() is { } here && BootstrapData.Get() is { mapConfiguration: not null, serverSupportedFeatures: not null } rules
            ? MapIdUtility.GetDistance((here.x, here.y), MapIdUtility.IdToCoordinates(cellId), rules)
            : 0;

    /// <summary>In the language of the moment at which it is read.</summary>
    [ObservableValue] public string? translatedText => isFilled ? Translated() : null;

    /// <summary>Names can stand behind a number that is no longer needed: "12;;Stone Hill".</summary>
    public static string? FilterRemovedIdAndDecode(string? input) =>
        input is null ? null : input[(input.IndexOf(";;", StringComparison.Ordinal) is >= 0 and var end ? end + 2 : 0)..].DecodeBrowserHtmlString();

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        NotifyObservers(nameof(translatedText));
    }

    private string Translated()
    {
        var (first, second) = (FilterRemovedIdAndDecode(name1), FilterRemovedIdAndDecode(name2));
        replacementsForTranslation["PLAYERACTIVE"] = TextFilterInlinedLinks.GetInlineableName(activePlayer, FilterRemovedIdAndDecode(activePlayerName));
        replacementsForTranslation["PLAYERPASSIVE"] = TextFilterInlinedLinks.GetInlineableName(passivePlayer, FilterRemovedIdAndDecode(passivePlayerName));
        replacementsForTranslation["NAME1"] = PlayerMadeText.Literal(first);
        replacementsForTranslation["NAME2"] = PlayerMadeText.Literal(second);
        replacementsForTranslation["ALLY1"] = TextFilterInlinedLinks.GetInlineableName(alliance1, first);
        replacementsForTranslation["ALLY2"] = TextFilterInlinedLinks.GetInlineableName(alliance2, second);
        replacementsForTranslation["VILLAGE"] = TextFilterInlinedLinks.GetInlineableName(village, first);
        var key = "berichte.region_" + type.ToString(CultureInfo.InvariantCulture);
        // A newer server may tell of more.
        return Translate.DoTranslate(Translate.Has(key) ? key : "berichte.region_", replacementsForTranslation);
    }
}
