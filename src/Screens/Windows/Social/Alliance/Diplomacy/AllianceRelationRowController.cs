using Velmora.Screens.Kit;

namespace Velmora.Screens.Social.Alliances;

/// <summary>One line about what another alliance is to the own one.</summary>
public sealed class AllianceRelationRowController : InjectableViewModel
{
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public OwnAllianceDiplomacyRelation? relation { get; set { SetObject(ref field, value); Show(); } }

    /// <summary>Whose relation it is; without one the player's own alliance.</summary>
    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public Alliance? viewer { get; set { SetObject(ref field, value); Show(); } }

    /// <summary>The other side of it.</summary>
    [ObservableValue] public Alliance? other { get; private set => Set(ref field, value); }

    [ObservableValue] public string symbol { get; private set => Set(ref field, value); } = "linked-rings";

    [ObservableValue] public SealKind kind { get; private set => Set(ref field, value); } = SealKind.Sea;

    private void Show()
    {
        (symbol, kind) = relation?.typeEnum == OwnAllianceDiplomacyRelation.Type.War ? ("crossed-swords", SealKind.Blood) : ("linked-rings", SealKind.Sea);
        other = viewer is null ? relation?.otherAlliance : relation?.from?.id == viewer.id ? relation.to : relation?.from;
    }
}
