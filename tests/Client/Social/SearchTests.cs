/*
 * Checks which villages the search popup offers as chosen lately, and what it keeps of them in the
 * stored preferences. The tests write ids under the key of the current server, open the popup and
 * look at its list or at the stored ids.
 */
using DODezade.UIComponents.Popups.Search;
using DODezade.Utilities;

namespace Velmora.Tests.Client.Social;

public sealed class SearchTests : IDisposable
{
    private readonly HeadlessClient client = new();

    public void Dispose() => client.Dispose();

    /// <summary>His own villages are there at once, the others have to be asked for.</summary>
    [Fact]
    public void What_was_chosen_lately_is_remembered_however_quickly_he_chooses()
    {
        var home = client.Wait(Village.PromiseGet(OwnPlayer.Get().currentVillageId)).Value;
        var far = client.World.With(static world => world.State.Villages.Where(village => village.PlayerId != world.Human.Id).TakeLast(2).Select(static village => village.Id).ToArray());
        PrefStoreHelper.SetInts("Recentvillage" + StageServiceProvider.Get<IAuthorizationService>().CurrentServerUuid, far);
        // The stored villages are still on their way when home is confirmed. They must neither be
        // lost nor push it from the first place.
        client.World.AnswerAfter(seconds: 1);
        var popup = Open();
        popup.SelectObject(home);
        popup.ConfirmSelection();

        Open();
        client.Run(seconds: 3);
        Assert.Equal([home.id, .. far], popup.recentlySelectedObjects.Select(static village => village.id));
    }

    [Fact]
    public void What_is_gone_leaves_its_place_to_others()
    {
        var key = "Recentvillage" + StageServiceProvider.Get<IAuthorizationService>().CurrentServerUuid;
        var far = client.World.With(static world => world.State.Villages.Where(village => village.PlayerId != world.Human.Id).TakeLast(2).Select(static village => village.Id).ToArray());
        // No village has the id in the middle.
        PrefStoreHelper.SetInts(key, [far[0], 987654, far[1]]);
        // A failed answer doesn't prove that a village is gone, so all three ids must stay stored.
        // Only the successful answers further down remove the middle one.
        client.World.Faults.AnswerWith(503, times: 3, to: "");
        Open();
        client.Run(seconds: 1);
        Assert.Equal([far[0], 987654, far[1]], PrefStoreHelper.GetInts(key));
        client.World.Faults.Clear();
        Open();
        client.Run(seconds: 1);
        Assert.Equal(far, PrefStoreHelper.GetInts(key));
    }

    private VillageSearchPopupController Open() =>
        client.Opener.ShowPopup<VillageSearchPopupController>(DetailWindows.VillageSearchPopup, static popup => popup.Setup(static _ => { }))!;
}
