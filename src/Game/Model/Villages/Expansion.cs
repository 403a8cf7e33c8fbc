namespace DODezade.Generated.GraphQL;

public partial class Expansion
{
    /// <summary>As of the last call of <see cref="UpdateAvailableSlots"/>.</summary>
    [ObservableValue] public int availableSlots { get; set => Set(ref field, value); }

    /// <param name="residenceLevel">The level of the residence, palace or command centre; 0 without any.</param>
    public void UpdateAvailableSlots(int residenceLevel) =>
        availableSlots = (levels ?? []).TakeWhile(level => level <= residenceLevel).Count();

    /// <summary>Each village founds or takes as many as its seat allows. Until that is known, the server decides.</summary>
    public bool HasPlaceIn(OwnVillage village)
    {
        if (!isFilled || slots is null || village.buildings is null)
            return true;
        UpdateAvailableSlots(village.GetSeat()?.level ?? 0);
        return slots.Count < availableSlots;
    }
}
