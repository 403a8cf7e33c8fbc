namespace DODezade.Generated.GraphQL;

public partial class MilitaryRank
{
    /// <summary>Whoever shows several villages notes here whose figures these are; no answer says it.</summary>
    [ObservableValue] public int? villageId { get; set => Set(ref field, value); }
}
