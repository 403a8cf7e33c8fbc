using DODezade.Enums;
using DODezade.Generated.GraphQL;
using Velmora.Framework;

namespace DODezade.RADadedudevExtensions.TextFilters;

/// <summary>Names in a text that lead to whom they name. Whoever is gone is shown by the name alone, in a muted colour.</summary>
public sealed class TextFilterInlinedLinks : BaseTextFilter
{
    public override int Id => 99;

    public override string ShortName => "InlinedLinks";

    public override string Name => "Game/Inlined links";

    public override string NeededParameterName => "";

    public override bool TakesMarkup => true;

    public static string GetInlineableName(Player? player, string? name) => player is null ? Muted(name) : Link("PlayerLink", player.id);

    public static string GetInlineableName(Alliance? alliance, string? name) => alliance is null ? Muted(name) : Link("AllianceLink", alliance.id);

    public static string GetInlineableName(Village? village, string? name) => village is null ? Muted(name) : Link("VillageLink", village.id);

    /// <summary>For texts that hold such names; they live in the label of whoever asks.</summary>
    public override string FilterInput(string? textToFilter, int parameter, int secondParameter, TextFilter? component)
    {
        if (component is null)
        {
            LogsHelper.LogError("Cannot filter without TextFilter object.", nameof(TextFilterInlinedLinks));
            return "!!TextFilter not provided!!";
        }

        return component.Node.GetOrAdd<InlineFiltersInterpreter>().RenderInlinedFilters(textToFilter);
    }

    private static string Link(string filter, int id) => FormattableString.Invariant($"{{{{{filter}|{id}}}}}");

    private static string Muted(string? name) => $"<color={TextColor.StaleChocolate.GetColorCode()}>{PlayerMadeText.Literal(name)}</color>";
}
