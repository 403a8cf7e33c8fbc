namespace DODezade.Generated.GraphQL;

public partial class MedalGameworld
{
    /// <summary>The number of its picture.</summary>
    [ObservableValue] public int spriteIndex { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        spriteIndex = type * 100 + rank;
    }
}
