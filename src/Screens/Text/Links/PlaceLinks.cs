/*
 * Links to cells of the map, written as a village's name, a kind of land, coordinates or a name
 * with coordinates. GetOutputString turns the id into text and sets place on the way; a later tap
 * reads place and opens that cell through MapPlace. Names come from the player's own villages or
 * from what the client holds, and Ask has the text written again when the server answers.
 */
using DODezade.Utilities;
using Velmora.Framework;
using Velmora.Game.Model;
using Velmora.Screens.Texts;

namespace DODezade.RADadedudevExtensions.TextFilters
{
    /// <summary>A link that opens what is known of a cell of the map.</summary>
    public abstract class TextFilterPlaceLink(int id, string shortName, string name, string invalidLinkTranslationKey = "")
        : TextFilterIdLink(id, shortName, name, invalidLinkTranslationKey)
    {
        /// <summary>
        /// Where a tap leads. It has to be set by GetOutputString; while it is null, a tap does
        /// nothing.
        /// </summary>
        protected (int X, int Y)? place { get; set; }

        protected static Coordinate At((int X, int Y) place) => new() { x = place.X, y = place.Y };

        protected static string Write((int X, int Y) place) => WrittenPlace.Write(place.X, place.Y);

        protected static OwnVillage? FindOwn(Func<OwnVillage, bool> isMeant) =>
            OwnVillage.CollectionGetNoFetchFromOwnPlayerVillages().FirstOrDefault(isMeant);

        protected override void ClickBehaviour()
        {
            if (place is { } known)
                MapPlace.Open(MapIdUtility.CoordinatesToId(known));
        }
    }

    public sealed class TextFilterVillageLink() : TextFilterPlaceLink(91, "VillageLink", "Game/Village link", "filters_village_not_found")
    {
        protected override string? GetOutputString(int id)
        {
            // The same filter may be given another id, and a tap must not lead to the village
            // before.
            place = null;
            if (id < 1)
                return null;
            // Own villages carry name and place already, so nothing is asked for them.
            if (FindOwn(village => village.id == id) is { } own)
            {
                place = (own.x, own.y);
                return PlayerMadeText.Literal(own.nameDecoded);
            }

            var village = Village.GetNoFetch(id);
            Ask(village, (int)Village.Query.All, () => Village.PromiseGet(id, forceFetch: false));
            // Coordinates count only once the village is filled. Until then place stays null; the
            // answer runs this method again and sets it.
            if (village.isFilled)
                place = (village.x, village.y);
            return PlayerMadeText.Literal(village.nameDecoded);
        }
    }

    /// <summary>The village on a cell, or what kind of land it is.</summary>
    public sealed class TextFilterMapCellLink() : TextFilterPlaceLink(95, "MapCellLink", "Game/MapCellLink")
    {
        protected override string GetOutputString(int id)
        {
            place = MapIdUtility.IdToCoordinates(id);
            var cell = MapCell.GetNoFetch(At(place.Value));
            Ask(cell, (int)MapCell.Query.All, () => MapCell.PromiseGet(At(place.Value), forceFetch: false));
            // A cell without a village, or with one whose name is empty, is written as its kind of
            // land.
            return cell.village is { nameDecoded: { Length: > 0 } name } ? PlayerMadeText.Literal(name) : cell.MapCellTypeName();
        }
    }

    public sealed class TextFilterCoordinates() : TextFilterPlaceLink(92, "Coordinates", "Game/Coordinates")
    {
        protected override string GetOutputString(int id)
        {
            place = MapIdUtility.IdToCoordinates(id);
            // The markup keeps the coordinates from being broken over two lines.
            return $"<nobr>{Write(place.Value)}</nobr>";
        }
    }
}

namespace DODezade.Scripts.RADadedudevExtensions.TextFilters
{
    /// <summary>The village on a cell, with its place; where there is none, the place alone.</summary>
    public sealed class TextFilterVillageNameCoordinates()
        : DODezade.RADadedudevExtensions.TextFilters.TextFilterPlaceLink(101, "NamedCoordinates", "Game/NamedCoordinates", "filters_village_not_found")
    {
        protected override string? GetOutputString(int id)
        {
            if (id < 1)
                return null;
            var here = MapIdUtility.IdToCoordinates(id);
            place = here;
            var name = FindOwn(village => village.mapId == id)?.nameDecoded;
            // Only null leads to a question. An own village with an empty name is known, and ends
            // as the place alone.
            if (name is null)
            {
                var cell = MapCell.GetNoFetch(At(here));
                Ask(cell, (int)MapCell.Query.All, () => MapCell.PromiseGet(At(here), forceFetch: false));
                name = cell.village?.nameDecoded;
            }

            return string.IsNullOrEmpty(name) ? $"<nobr>{Write(here)}</nobr>" : $"<nobr>{PlayerMadeText.Literal(name)} {Write(here)}</nobr>";
        }
    }
}
