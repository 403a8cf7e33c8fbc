/*
 * Rewrites the sibling label whenever Report is assigned, even with the same report, and empties
 * it for null. Write is handed to the report to turn its places into links.
 */
using DODezade.Scripts.DataManagementHelpers;
using Velmora.Framework;
using Velmora.Screens.Texts;

namespace Velmora.Screens.Social.Reports;

/// <summary>Writes the title of a report into the text beside it; the places in it lead to the map.</summary>
public sealed class ReportTitle : Behaviour
{
    public ReportInterface? Report
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    private void Show()
    {
        var (label, links) = (Sibling<Label>(), Node.GetOrAdd<TextLinks>());
        label.IsMarkup = true;
        label.Text = Report?.WriteTitle(Write) ?? "";

        string? Write(ReportVillageInformation? place)
        {
            // Without a positive cell and a name there is nothing to open, so the place stays
            // plain text.
            if (place is not { mapId: > 0 and var cell, name: { } name })
                return PlayerMadeText.Literal(place?.shownName ?? place?.name);
            var id = cell.ToString(System.Globalization.CultureInfo.InvariantCulture);
            // The id set here must equal the one in the markup below.
            links.Set(id, () => MapPlace.Open(cell));
            return $"<link=\"{id}\"><u>{PlayerMadeText.Literal(place.shownName ?? name)}</u></link>";
        }
    }
}
