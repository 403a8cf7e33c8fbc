/*
 * Turns an alliance id into the alliance and the picture of its banner. A new id drops the old
 * observation, fetches the alliance and lets Show set the picture once the data is there.
 */
namespace DODezade.UIComponents;

/// <summary>Knows an alliance by its id, with its banner.</summary>
public sealed class AllianceBannerController : InjectableViewModel
{
    private const string Plain = "banners/0-0-0-9,#3a7b96,#e0a032,#3a7b96,#3a7b96,#fff1d6,#fff1d6";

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

    /// <summary>A plain one for an alliance that never chose its own.</summary>
    [ObservableValue] public string picture { get; private set => Set(ref field, value); } = "";

    public override void OnInjectedValueChanged()
    {
        // Must come before the assignment, while the property still holds the old alliance. An id
        // of 0 or below leaves no alliance and an empty picture.
        StopObserving(alliance);
        (alliance, picture) = (allianceId > 0 ? Alliance.Get(allianceId, Alliance.Query.StubWithBanner) : null, "");
        if (alliance is not null)
            ObserveWhole(alliance, Show, deepObserve: false, instantlyCallWhenFilled: true);
    }

    private void Show() => picture = alliance?.banner?.picture is { Length: > 0 } own ? own : Plain;
}
