using DODezade.Interfaces;

namespace Velmora.Screens.Shell;

/// <summary>What was open for a village closes when the player is no longer in it, but nothing that he writes; if it was taken from him, he hears of it.</summary>
public sealed class LostVillages : Component
{
    protected override void OnCreated() => Sibling<IVillageChangeService>().LeftUnasked += static village =>
    {
        StageServiceProvider.Get<IWindowsService>().HideAll(exceptUnsaved: true);
        TellIfLost(village).Catch(Failures.Forgive);
    };

    private static async Promise TellIfLost(OwnVillage village)
    {
        var own = await OwnVillage.PromiseCollectionGetFromOwnPlayerVillages();
        if (own.All(other => other.id != village.id))
            Toasts.Show(Translate.DoTranslate("villageLost", "village", village.nameDecoded), ToastMessageType.Warning);
    }
}
