namespace Velmora.LocalWorld.Answers;

internal static class PlaceViews
{
    /// <summary>A village, or an oasis in the form of one: both are places that troops can go to.</summary>
    public static object AsVillage(Viewer viewer, Place place) => place.Village is { } village
        ? new VillageView(viewer, village)
        : new OasisAsVillageView(viewer, place.Oasis!);
}
