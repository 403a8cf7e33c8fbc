/*
 * Registers the unit in development with the updating service after each server answer that has
 * one, and describes it by the tribe of the home village. That village is looked up until found
 * and then observed, so its later changes describe the unit again.
 */
using DODezade.Interfaces;
using DODezade.Services;
using Velmora.Game.Model;

namespace DODezade.Generated.GraphQL;

public partial class Academy : IBackendUpdateable
{
    private OwnVillage? home;

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        if (unitInDevelopment is null)
            return;

        StageServiceProvider.Instance?.GetService<IServerObjectUpdatingService>()?.Register(this, unitInDevelopment, (int)Query.All);
        if (home is null)
        {
            home = HomeVillage.Of(this);
            home?.ObserveWhole(DescribeResearch, instantlyCallWhenFilled: false, deepObserve: false);
        }

        DescribeResearch();
    }

    private void DescribeResearch()
    {
        // Does nothing until the village has a positive tribeId.
        if (home is { tribeId: > 0 })
            unitInDevelopment?.DescribeUnit(home.tribeId);
    }
}
