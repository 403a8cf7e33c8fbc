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

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        if (status is not null)
            StageServiceProvider.Instance?.GetService<IServerObjectUpdatingService>()?.Register(this, status, (int)Query.All);
        healthUnitPercentage = health / 100;
        xpForNextLevelUnitPercentage = xpPercentAchievedForNextLevel / 100f;
    }
}
