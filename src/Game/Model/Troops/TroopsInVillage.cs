using DODezade.Scripts.DataManagementHelpers;
using RADadedudev;

namespace DODezade.Generated.GraphQL;

public partial class TroopsInVillage
{
    [ObservableValue] public OwnPlayer.TribeId tribeIdEnum { get; private set => Set(ref field, value); }

    /// <summary>All ten units of the tribe, also those of which there are none; without the hero.</summary>
    [ObservableValue] public TroopAmounts amounts { get; private set => Set(ref field, value); } = new();

    /// <summary>Who is there, the hero too.</summary>
    [ObservableValue] public TroopAmounts amountsWithHero { get; private set => Set(ref field, value); } = new();

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        tribeIdEnum = (OwnPlayer.TribeId)tribeId;
        amounts = new(units, tribeId, filterZero: false, includeHero: false, allowUnknown: false);
        amountsWithHero = new(units, tribeId, filterZero: true, includeHero: true, allowUnknown: false);
    }
}
