using System.Globalization;
using DODezade.Interfaces;

namespace DODezade.Generated.GraphQL;

public partial class HeroStatus : ITimedUpdater
{
    [ObservableValue] public Status statusEnum { get; private set => Set(ref field, value); }

    /// <summary>The number of the status and, where it makes a difference, "Village" or "Oasis": the end of a text's key.</summary>
    [ObservableValue] public string statusSuffix { get; private set => Set(ref field, value); } = "";

    /// <summary>The cell to show for the hero: where he is, or where he is going.</summary>
    [ObservableValue] public int shownMapCellId { get; private set => Set(ref field, value); }

    /// <summary>The arrival; the largest number there is for a hero who is not travelling.</summary>
    public int GetRequiredUpdateTime() => arrivalAt is > 0 and var arrival ? arrival : int.MaxValue;

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        statusEnum = (Status)status;
        statusSuffix = status.ToString(CultureInfo.InvariantCulture) + KindOfPlace();
        shownMapCellId = statusEnum switch
        {
            Status.Idle or Status.Captured or Status.Defending => inVillage?.mapId ?? MapIdUtility.CoordinatesToId((inOasis?.x ?? 0, inOasis?.y ?? 0)),
            Status.OnAttack or Status.OnRaid or Status.OnSupport or Status.OnWayBack or Status.OnAdventure => onWayTo?.id ?? 0,
            _ => shownMapCellId,
        };
    }

    private string KindOfPlace() => statusEnum switch
    {
        Status.Defending => KindOf(inVillage),
        Status.OnAttack or Status.OnRaid or Status.OnSupport when onWayTo is { village: not null } or { oasis: not null } => KindOf(onWayTo.village),
        _ => "",
    };

    // Oases come as villages too.
    private static string KindOf(Village? place) =>
        place is { type: (int)OwnVillage.Type.Village or (int)OwnVillage.Type.MainVillage } ? "Village" : "Oasis";
}
