/*
 * Models one group of selectable icons and the icons in it. CreateIcons has to be called once
 * spriteCfgType is set, because iconObjects starts empty; it fills the list from Icons, which
 * builds either ten troop icons of a tribe or the fixed common set. CompareTo puts the groups in
 * the order for display, depending on the player's current village.
 */
namespace DODezade.UIComponents.Windows.Messages;

/// <summary>Some pictures that belong together: those of a tribe, or of what everybody has.</summary>
public sealed class IconSelectionCategory : ObservableModel, IEquatable<IconSelectionCategory>, IComparable<IconSelectionCategory>
{
    private const int UnitsOfATribe = 10;

    [ObservableValue] public string translationKey { get; init; } = "";

    [ObservableValue] public IconTypeSpriteCfg spriteCfgType { get; init; }

    [ObservableValue] public ObservableList<IconSelectionDataObject> iconObjects { get; private set => Set(ref field, value); } = [];

    /// <summary>The name of each picture in a text, in the order in which they are shown.</summary>
    private IEnumerable<IconSelectionDataObject> Icons
    {
        // Both branches return lazy queries that make new objects on each pass. CreateIcons
        // therefore stores the result in a list; otherwise a selected flag would be lost with the
        // next enumeration.
        get
        {
            var codes = StageServiceProvider.Get<IBBCodesService>();
            if (spriteCfgType != IconTypeSpriteCfg.ResourceAndHero)
            {
                // Units are numbered through all tribes, ten for each: Roman is tribe 1, so first
                // is 0 and the units are 1 to 10; Huns are tribe 7, so first is 60 and the units
                // are 61 to 70.
                var (first, name) = ((spriteCfgType.GetPlayerTribeType() - 1) * UnitsOfATribe, codes.GetTranslationForTag("troop_tag"));
                return Enumerable.Range(first + 1, UnitsOfATribe).Select(unit => new IconSelectionDataObject(FormattableString.Invariant($"{name}{unit}"), $"units/{unit}"));
            }

            (string Tag, string Picture)[] common =
            [
                ("resource_tag_lumber", "signs/wood"), ("resource_tag_claim", "signs/clay"), ("resource_tag_iron", "signs/iron"), ("resource_tag_grain", "signs/crop"),
                ("troop_tag_hero", "units/hero"),
            ];
            return common.Select(icon => new IconSelectionDataObject(codes.GetTranslationForTag(icon.Tag), icon.Picture));
        }
    }

    public void CreateIcons() => iconObjects = [.. Icons];

    /// <summary>What everybody has comes first, then the tribe of the village that the player looks at.</summary>
    public int CompareTo(IconSelectionCategory? other)
    {
        if (other is null)
            return 1;
        // Without a current village this is 0, which matches no tribe group, so they all share
        // place 2.
        var own = OwnVillage.GetCurrent()?.tribeId ?? 0;
        // Within one place the enum value decides. For a Gaul village the order is common, Gauls,
        // then Teuton, Roman and the rest.
        return (Place(this), spriteCfgType).CompareTo((Place(other), other.spriteCfgType));

        int Place(IconSelectionCategory category) =>
            category.spriteCfgType == IconTypeSpriteCfg.ResourceAndHero ? 0 : category.spriteCfgType.GetPlayerTribeType() == own ? 1 : 2;
    }

    public bool Equals(IconSelectionCategory? other) => other is not null && translationKey == other.translationKey && spriteCfgType == other.spriteCfgType;

    public override bool Equals(object? obj) => Equals(obj as IconSelectionCategory);

    /// <summary>
    /// Uses the same two init-only fields as Equals, so the hash stays the same while icons are
    /// created or selected.
    /// </summary>
    public override int GetHashCode() => HashCode.Combine(translationKey, spriteCfgType);
}

public sealed class IconSelectionDataObject(string code, string source) : ObservableModel
{
    /// <summary>What stands between the brackets in a text.</summary>
    [ObservableValue] public string iconID => code;

    [ObservableValue] public string picture => source;

    [ObservableValue] public bool selected { get; set => Set(ref field, value); }
}
