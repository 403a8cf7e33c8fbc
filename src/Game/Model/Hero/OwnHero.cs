using DODezade.Interfaces;
using DODezade.Services;

namespace DODezade.Generated.GraphQL;

public partial class OwnHero : IBackendUpdateable
{
    /// <summary>From 0 to 1.</summary>
    [ObservableValue] public float healthUnitPercentage { get; private set => Set(ref field, value); }

    /// <summary>From 0 to 1.</summary>
    [ObservableValue] public float xpForNextLevelUnitPercentage { get; private set => Set(ref field, value); }

    /// <summary>How the hero looks now. It is not announced: observe the gender and the appearance.</summary>
    [ObservableValue] public HeroAppearance? GetAppearance => gender == Gender.female ? appearance?.female : appearance?.male;

    /// <summary>The key of what to say of one who can't go anywhere because he isn't alive; none if he is.</summary>
    public string? WhyDead => isAlive ? null : isRegenerating ? "hero_isWaking" : "hero_isDead";

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        // A dead hero still has the status of his last way.
        var next = regenerationEndAt is > 0 and var end ? new Moment(end) : (ITimedUpdater?)status;
        if (next is not null)
            StageServiceProvider.Instance?.GetService<IServerObjectUpdatingService>()?.Register(this, next, (int)Query.All);
        healthUnitPercentage = health / 100;
        xpForNextLevelUnitPercentage = xpPercentAchievedForNextLevel / 100f;
    }
}
