namespace DODezade.Generated.GraphQL;

public partial class Expansion
{
    /// <summary>As of the last call of <see cref="UpdateAvailableSlots"/>.</summary>
    [ObservableValue] public int availableSlots { get; set => Set(ref field, value); }

    /// <param name="residenceLevel">The level of the residence, palace or command centre; 0 without any.</param>
    public void UpdateAvailableSlots(int residenceLevel) =>
        availableSlots = (levels ?? []).TakeWhile(level => level <= residenceLevel).Count();
}
