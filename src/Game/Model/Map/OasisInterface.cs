using DODezade.Enums;
using DODezade.Scripts.DataManagementHelpers;
using Velmora.Rules;

namespace DODezade.Generated.GraphQL;

public partial class OasisInterface
{
    [ObservableValue] public ResourceTypes mainBonusResourceType { get; private set => Set(ref field, value); }

    /// <summary>The same resource once more, another one, or none.</summary>
    [ObservableValue] public ResourceTypes secondaryBonusResourceType { get; private set => Set(ref field, value); }

    /// <summary>In per cent.</summary>
    [ObservableValue] public ResourceAmounts bonusAmounts { get; private set => Set(ref field, value); } = new();

    /// <summary>Windows also make oases of their own, for places that are still free.</summary>
    [ObservableValue] public OasisStatus oasisStatus { get; set => Set(ref field, value); }

    /// <summary>The main resource as a number.</summary>
    [ObservableValue] public int translatedType { get; private set => Set(ref field, value); }

    protected virtual OasisStatus Status
    {
        get
        {
            LogsHelper.LogError($"OasisStatus couldn't be parsed. There seems to be an unsupported Type: {GetType().Name}", nameof(OasisInterface));
            return OasisStatus.FreeOasis;
        }
    }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        mainBonusResourceType = (ResourceTypes)Oases.MainResource(type);
        secondaryBonusResourceType = (ResourceTypes)Oases.SecondResource(type);
        bonusAmounts = new(bonus);
        oasisStatus = Status;
        translatedType = (int)mainBonusResourceType;
    }
}
