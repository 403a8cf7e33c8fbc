namespace DODezade.Services;

/// <summary>
/// Players write signs in their own language; the text asset "BBCodes" lists all names of each, <c>bold_tag;fett</c>, and some are
/// always there.
/// </summary>
public sealed class BBCodesService : Component, IBBCodesService
{
    private static readonly (string TagId, string Name)[] Always =
    [
        ("nap", "nap"), ("war", "war"), ("ally", "ally"), ("diplomatie", "diplomatie"),
        ("italic_tag", "italic"), ("bold_tag", "bold"), ("underscore_tag", "underscore"),
        ("resource_tag_lumber", "lumber"), ("resource_tag_claim", "clay"), ("resource_tag_iron", "iron"), ("resource_tag_grain", "grain"),
    ];

    private readonly Dictionary<string, List<string>> bbCodes = [];

    /// <summary>None for a sign that nobody can write, and until the asset is there.</summary>
    public IReadOnlyList<string>? GetAllCodesForKey(string tagId) => bbCodes.GetValueOrDefault(tagId);

    public string GetTranslationForTag(string tagId) => Translate.DoTranslate("bbcode." + tagId);

    protected override void OnCreated() => TextAssets.Load("BBCodes").Then(Read).Done();

    private void Read(string? text)
    {
        foreach (var line in (text ?? "").Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries))
        {
            if (line.Split(';', 2, StringSplitOptions.RemoveEmptyEntries) is [var tagId, var name])
                Add(tagId, name);
        }

        foreach (var (tagId, name) in Always)
            Add(tagId, name);
    }

    private void Add(string tagId, string name)
    {
        if (!bbCodes.TryGetValue(tagId, out var names))
            bbCodes.Add(tagId, names = []);
        if (!names.Contains(name))
            names.Add(name);
    }
}
