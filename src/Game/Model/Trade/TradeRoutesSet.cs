/*
 * Derives from a set of trade routes how many are running, how far apart the two villages are and
 * how long merchants travel one way.
 */
using DODezade.Interfaces;
using Velmora.Rules;

namespace DODezade.Generated.GraphQL;

public partial class TradeRoutesSet : IBackendUpdateable
{
    /// <summary>In cells.</summary>
    [ObservableValue] public float distance { get; set => Set(ref field, value); }

    /// <summary>In seconds, one way.</summary>
    [ObservableValue] public int travelDuration { get; set => Set(ref field, value); }

    /// <summary>How many of the routes are not paused.</summary>
    [ObservableValue] public int runningAmount { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        runningAmount = routes?.Count(static route => route.enabled) ?? 0;
        // The count above needs no villages, so it is already set; distance and travelDuration
        // keep their earlier values when either end is missing.
        if (from is null || to is null)
            return;

        var rules = BootstrapData.Get();
        distance = MapIdUtility.GetDistance((from.x, from.y), (to.x, to.y), rules);
        // The speed is that of the sending village's tribe. An unknown tribe gives 0, which the
        // next line raises to 1 so that Travel.Seconds gets a positive speed.
        var speed = rules.tribes?.Find(tribe => tribe.id == from.tribeId)?.merchantSpeed ?? 0;
        travelDuration = (int)MathF.Round(Travel.Seconds(distance, Math.Max(1, speed)));
    }
}
