using DODezade.Enums;
using DODezade.Scripts.DataManagementHelpers;

namespace DODezade.Generated.GraphQL;

public partial class Target
{
    /// <summary>Who goes there. Windows may set it for another tribe until the next answer.</summary>
    [ObservableValue] public TroopAmounts troopAmounts { get; set => Set(ref field, value); } = new();

    /// <summary>Ticked in a list.</summary>
    [ObservableValue] public bool isSelected { get; set => Set(ref field, value); }

    [ObservableValue] public bool hadError { get; set => Set(ref field, value); }

    [ObservableValue] public bool showError { get; set => Set(ref field, value); }

    /// <summary>Why the last raid did not start.</summary>
    [ObservableValue] public string? errorMessage { get; set => Set(ref field, value); }

    /// <summary>Its owner has joined the player's alliance, or its union: nobody sets out for him any more.</summary>
    [ObservableValue] public bool isFriend { get; private set => Set(ref field, value); }

    /// <summary>The player has taken it meanwhile.</summary>
    [ObservableValue] public bool isOwn { get; private set => Set(ref field, value); }

    /// <summary>Six of them may be called "Free oasis".</summary>
    [ObservableValue] public int targetX { get; private set => Set(ref field, value); }

    [ObservableValue] public int targetY { get; private set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        var relation = OwnPlayer.Get().GetRelationToPlayer(target?.player);
        (isFriend, isOwn) = (relation is TargetRelation.OwnAlliance or TargetRelation.Friendly, relation == TargetRelation.Own);
        (targetX, targetY) = MapIdUtility.IdToCoordinates(target?.mapId ?? 0);
        if (troopTribe is not null)
            troopAmounts = new(troop, troopTribe.id, filterZero: true, includeHero: true, allowUnknown: false);
    }

    /// <summary>Takes over what the server said of the last raid: nothing, if it has started. True when there is an error.</summary>
    public bool SetError(string? raidError)
    {
        hadError = !string.IsNullOrEmpty(raidError);
        showError = false;
        errorMessage = raidError.DecodeBrowserHtmlString();
        return hadError;
    }

    [UICallable]
    public void ToggleShowError() => showError = !showError;
}
