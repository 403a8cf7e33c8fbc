/*
 * Keeps decoded copies of an alliance's name, tag and two descriptions and renews them whenever
 * server data arrives.
 */
namespace DODezade.Generated.GraphQL;

public partial class Alliance
{
    [ObservableValue] public string nameDecoded { get; set => Set(ref field, value); } = "";

    /// <summary>
    /// The bracketed tag is computed and has no setter of its own, so its observers are told here,
    /// and only when Set reports a change.
    /// </summary>
    [ObservableValue] public string tagDecoded { get; set { if (Set(ref field, value)) NotifyObservers(nameof(tagInBrackets)); } } = "";

    /// <summary>As it stands beside names.</summary>
    [ObservableValue] public string tagInBrackets => tagDecoded.Length > 0 ? $"[{tagDecoded}]" : "";

    [ObservableValue] public string description1Decoded { get; set => Set(ref field, value); } = "";

    [ObservableValue] public string description2Decoded { get; set => Set(ref field, value); } = "";

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        nameDecoded = name.DecodeBrowserName();
        tagDecoded = tag.DecodeBrowserName();
        // Descriptions go through the HTML decoder, unlike the name and the tag.
        description1Decoded = description1.DecodeBrowserHtmlString();
        description2Decoded = description2.DecodeBrowserHtmlString();
    }
}
