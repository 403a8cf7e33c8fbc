using Velmora.Game.Backend;

namespace Velmora.Screens.Shell;

/// <summary>What was open for a village closes when the player is no longer in it, but nothing that he writes. If it was taken from him, the list of his villages says so.</summary>
public sealed class LostVillages : Component
{
    protected override void OnCreated() => Sibling<IVillageChangeService>().LeftUnasked += static _ =>
    {
        StageServiceProvider.Get<IWindowsService>().HideAll(exceptUnsaved: true);
        OwnVillage.PromiseCollectionGetFromOwnPlayerVillages().Catch(Forgiven.Failure);
    };
}
