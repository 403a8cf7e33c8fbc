/*
 * Derives readable texts and a picture number from a medal's data after each answer.
 */
namespace DODezade.Generated.GraphQL;

public partial class MedalGameworld
{
    [ObservableValue] public string nameDecoded { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public string descDecoded { get; private set => Set(ref field, value); } = "";

    /// <summary>The number of its picture.</summary>
    [ObservableValue] public int spriteIndex { get; set => Set(ref field, value); }

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        (nameDecoded, descDecoded) = (name.DecodeBrowserLine(), desc.DecodeBrowserHtmlString());
        // Type 3 with rank 7 gives 307; numbers of different types stay apart while ranks are 0 to
        // 99.
        spriteIndex = type * 100 + rank;
    }
}
