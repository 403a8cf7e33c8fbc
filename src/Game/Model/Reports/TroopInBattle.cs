using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.Generated.GraphQL;

public partial class TroopInBattle
{
    /// <summary>The same troops again leave the object in place, and who watches it in peace.</summary>
    [ObservableValue]
    public TroopAmountsInBattle? amounts
    {
        get;
        set
        {
            if (value?.Equals(field) != true)
                Set(ref field, value);
        }
    }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        amounts = new(units, tribeId, filterZero: false, includeHero: true, allowUnknown: true);
        amounts.SetCasualties(casualties);
        amounts.SetTrapped(trapped);
        amounts.SetWounded(wounded);
    }

    /// <summary>Whoever lost no more than the other; nobody whose losses are secret.</summary>
    internal static bool DidWin(TroopInBattle? attacker, TroopInBattle? defender) =>
        attacker?.casualties is { } own && defender?.casualties is { } other && own.totalAmount <= other.totalAmount;
}
