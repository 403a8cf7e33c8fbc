/*
 * Gives standing troops typed values for tribe and kind, and a count of their units that is made
 * only when first read and renewed when later data arrives.
 */
using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.Generated.GraphQL;

public partial class StandingTroop
{
    private TroopAmounts? counted;

    [ObservableValue] public OwnPlayer.TribeId tribeIdEnum { get; private set => Set(ref field, value); }

    [ObservableValue] public Type typeEnum { get; private set => Set(ref field, value); }

    /// <summary>All ten units of the tribe, also those of which there are none; without the hero.</summary>
    [ObservableValue] public TroopAmounts amounts => counted ??= Count();

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        // A missing tribeId leaves the earlier value, as a missing type does below.
        if (tribeId is { } tribe)
            tribeIdEnum = (OwnPlayer.TribeId)tribe;
        if (type is { } kind)
            typeEnum = (Type)kind;
        // The property has no setter, so the new count is set through its field and announced
        // under the property's name.
        if (IsWanted(counted, nameof(amounts)))
            Set(ref counted, Count(), nameof(amounts));
    }

    private TroopAmounts Count() => new(units, tribeId ?? 0, filterZero: false, includeHero: false, allowUnknown: false);
}
