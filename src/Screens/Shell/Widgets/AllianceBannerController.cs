namespace DODezade.UIComponents;

/// <summary>Knows an alliance by its id, with its banner.</summary>
public sealed class AllianceBannerController : InjectableViewModel
{
    [ObservableValue, InjectableValue]
    public int allianceId
    {
        get;
        set
        {
            if (Set(ref field, value))
                OnInjectedValueChanged();
        }
    }

    [ObservableValue] public Alliance? alliance { get; private set => Set(ref field, value); }

    public override void OnInjectedValueChanged() => alliance = allianceId > 0 ? Alliance.Get(allianceId, Alliance.Query.StubWithBanner) : null;
}
