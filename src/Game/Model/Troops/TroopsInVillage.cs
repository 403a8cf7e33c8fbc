using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.Generated.GraphQL;

public partial class TroopsInVillage
{
    private TroopAmounts? counted;
    private TroopAmounts? countedWithHero;
    private TroopAmounts? inTable;

    [ObservableValue] public OwnPlayer.TribeId tribeIdEnum { get; private set => Set(ref field, value); }

    /// <summary>All ten units of the tribe, also those of which there are none; without the hero.</summary>
    [ObservableValue] public TroopAmounts amounts => counted ??= Count(withHero: false);

    /// <summary>Who is there, the hero too.</summary>
    [ObservableValue] public TroopAmounts amountsWithHero => countedWithHero ??= Count(withHero: true);

    /// <summary>All ten units, and the hero if he is there.</summary>
    [ObservableValue] public TroopAmounts amountsInTable => inTable ??= CountForTable();

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        tribeIdEnum = (OwnPlayer.TribeId)tribeId;
        if (IsWanted(counted, nameof(amounts)))
            Set(ref counted, Count(withHero: false), nameof(amounts));
        if (IsWanted(countedWithHero, nameof(amountsWithHero)))
            Set(ref countedWithHero, Count(withHero: true), nameof(amountsWithHero));
        if (IsWanted(inTable, nameof(amountsInTable)))
            Set(ref inTable, CountForTable(), nameof(amountsInTable));
    }

    private TroopAmounts Count(bool withHero) => new(units, tribeId, filterZero: withHero, includeHero: withHero, allowUnknown: false);

    private TroopAmounts CountForTable() => new(units, tribeId, filterZero: false, includeHero: units?.t11 > 0, allowUnknown: false);
}
