/*
 * Works out what each running upgrade is and which level it leads to. Every server answer with
 * upgrades registers them with the updating service and describes them; the home village, observed
 * once found, has them described again when it changes.
 */
using DODezade.Interfaces;
using DODezade.Services;
using Velmora.Game.Model;

namespace DODezade.Generated.GraphQL;

public partial class Smithy : IBackendUpdateable
{
    private OwnVillage? home;

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        if (unitsUnderResearch is null)
            return;

        StageServiceProvider.Instance?.GetService<IServerObjectUpdatingService>()
            ?.RegisterEarliest(this, unitsUnderResearch, (int)Query.All, overrideCurrentTimer: true);
        if (home is null)
        {
            // The village may still be on its way, and each finished upgrade changes what the next one leads to.
            home = HomeVillage.Of(this);
            home?.ObserveWhole(DescribeUpgrades, instantlyCallWhenFilled: false, deepObserve: false);
        }

        DescribeUpgrades();
    }

    private void DescribeUpgrades()
    {
        if (home is not { tribeId: > 0 } || unitsUnderResearch is null)
            return;

        foreach (var upgrade in unitsUnderResearch)
        {
            upgrade.DescribeUnit(home.tribeId);
            // At researched level 3, two upgrades of one unit finishing at 100 and 200 have 0 and
            // 1 before them, so they lead to levels 4 and 5.
            var earlier = unitsUnderResearch.Count(other => other.id == upgrade.id && other.finishedAt < upgrade.finishedAt);
            if (home.researchedUnits?.Find(unit => unit.id == upgrade.id) is { } researched)
                upgrade.upgradeToLevel = researched.level + earlier + 1;
        }
    }
}
