using DODezade.Utilities;

namespace DODezade.UIComponents.Windows;

/// <summary>Lets the player choose one of his own villages.</summary>
public class MyOtherVillagesController : DetailWindowController
{
    private const int CurrentVillage = -1;

    private OwnPlayer? ownPlayer;
    private Action<OwnVillage>? callback;
    private (int X, int Y)? start;

    [ObservableValue] public ObservableList<VillageWithDistance> villagesWithDistances { get; } = [];

    /// <summary>It is shown, but there is no use in choosing it.</summary>
    [ObservableValue] public int lockedVillageId { get; private set => Set(ref field, value); } = CurrentVillage;

    /// <param name="whenChosen">Gets the village that the player chose.</param>
    /// <param name="blockVillageId">-1 for the village that the player is in.</param>
    /// <param name="from">Where the way begins, if not in that village.</param>
    public void Setup(Action<OwnVillage>? whenChosen, int blockVillageId = CurrentVillage, (int X, int Y)? from = null)
    {
        StopObserving(ownPlayer);
        (callback, lockedVillageId, start) = (whenChosen, blockVillageId, from);
        ownPlayer = OwnPlayer.Get();
        ObserveWhole(ownPlayer, UpdateVillages, deepObserve: true, instantlyCallWhenFilled: true);
    }

    [UICallable]
    public void SelectVillage(OwnVillage village)
    {
        callback?.Invoke(village);
        Hide();
    }

    private void UpdateVillages()
    {
        var villages = OwnVillage.CollectionGetFromOwnPlayerVillages();
        villagesWithDistances.SyncWith(
            villages,
            static village => village.typeEnum is OwnVillage.Type.Village or OwnVillage.Type.MainVillage,
            static (row, village) => ReferenceEquals(row.village, village),
            static village => new() { village = village });
        if ((start ?? (OwnVillage.GetCurrent() is { } current ? (current.x, current.y) : null)) is { } place)
        {
            foreach (var row in villagesWithDistances)
                row.distance = MapIdUtility.GetDistance(place, (row.village!.x, row.village.y), BootstrapData.Get());
        }

        if (lockedVillageId == CurrentVillage)
            lockedVillageId = ownPlayer!.currentVillageId;
    }

    [WindowSample(DetailWindows.MyOtherVillagesPopup)]
    private static void ShowSample() =>
        Opener.ShowPopup<MyOtherVillagesController>(DetailWindows.MyOtherVillagesPopup, static popup => popup.Setup(whenChosen: null));
}
