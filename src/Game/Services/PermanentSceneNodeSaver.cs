/*
 * Carries one node across a logout: SaveNode moves it into the lasting scene, and once the next
 * instance has been created, TakeOver destroys the old node and puts the new component into the
 * static instance field.
 */
using Velmora.Framework;

namespace DODezade.Services;

/// <summary>Keeps its node over the way back to the login, until the next main scene has brought its own.</summary>
public sealed class PermanentSceneNodeSaver : Component
{
    private static PermanentSceneNodeSaver? instance;

    static PermanentSceneNodeSaver() => ProcessState.OnReset(static () => instance = null);

    protected override void OnCreated()
    {
        StageServiceProvider.Get<ISceneService>().LoggedOut += SaveNode;
        GameHelper.PleaseCallNextFrame(TakeOver);
    }

    private static void SaveNode()
    {
        // Each OnCreated subscribes again, so one logout uses up one subscription.
        StageServiceProvider.Get<ISceneService>().LoggedOut -= SaveNode;
        if (IsMissing(instance))
            return;
        Log.Info("SavePermanentSceneNodeFromSceneReload");
        instance.Node.EnterScene(Scenes.Lasting);
    }

    private void TakeOver()
    {
        if (!IsMissing(instance) && !ReferenceEquals(instance, this))
        {
            Log.Info("DestroyPreviousSceneNode");
            instance.Node.DestroyNow();
        }

        instance = this;
    }
}
