using DODezade.Enums;
using DODezade.Generated.GraphQL;
using Velmora.Game.Model;

namespace DODezade.RADadedudevExtensions.TextFilters;

/// <summary>Names in a text that lead to whom they name. Whoever is gone is shown by the name alone, in a muted colour.</summary>
public class TextFilterInlinedLinks
{
    public static string GetInlineableName(Player? player, string? name) => player is null ? Muted(name) : Link("PlayerLink", player.id);

    public static string GetInlineableName(Alliance? alliance, string? name) => alliance is null ? Muted(name) : Link("AllianceLink", alliance.id);

    public static string GetInlineableName(Village? village, string? name) => village is null ? Muted(name) : Link("VillageLink", village.id);

    private static string Link(string filter, int id) => FormattableString.Invariant($"{{{{{filter}|{id}}}}}");

    private static string Muted(string? name) => $"<color={TextColor.StaleChocolate.GetColorCode()}>{PlayerMadeText.Literal(name)}</color>";
}
