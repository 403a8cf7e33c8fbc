/*
 * Turns a hero's gender, appearance and equipment into sprite names, one for each layer, and joins
 * them into the names of two finished pictures. OnInjectedValueChanged picks the source:
 * heroObject if it is set, else ownHeroObject, with the player's own equipment unless only the
 * portrait is wanted. The observers fill gender and appearance first, then PopulateWithEquipment
 * sets the keys of what he wears, and UpdateSprites comes last because it builds picture and
 * standing from those keys. In portrait mode PopulateWithEquipment is left out.
 */
using System.Globalization;
using Colors = DODezade.Generated.GraphQL.Colors;
using OtherHero = DODezade.Generated.GraphQL.Hero;

namespace DODezade.Scripts.UIComponents.Windows.Hero;

/// <summary>
/// Says how a hero looks, as the name of a picture for each layer: his own face and hair, and what he wears. All layers together
/// are the name of one finished picture, <see cref="picture"/>.
/// </summary>
public class HeroPortraitController : InjectableViewModel
{
    /// <summary>
    /// Type ids of things that are drawn in front of him with the arm raised. ItemKeys and ArmFor
    /// both look here, so a new id changes layer and arm together.
    /// </summary>
    private static readonly HashSet<int> UpFrontItems = Numbers([(28, 33), (38, 45), (49, 51), (64, 69), (124, 126), (128, 129), (134, 135), (140, 141), (149, 154), (161, 163)]);

    /// <summary>
    /// Type ids that are drawn in front too, but with the arm as a fist. An id in neither set is
    /// drawn behind him, also with a fist.
    /// </summary>
    private static readonly HashSet<int> DownFrontItems =
        Numbers([(16, 27), (34, 37), (46, 48), (52, 60), (76, 78), (115, 123), (127, 127), (130, 133), (136, 139), (142, 144), (155, 160)]);

    /// <summary>
    /// What is being observed now. By the time OnInjectedValueChanged runs, the properties already
    /// hold the new objects, so the earlier ones can only be let go through these fields.
    /// </summary>
    private OtherHero? formerHero;
    private OwnHero? formerOwnHero;
    private HeroEquipment? ownEquipment;

    /// <summary>
    /// The member names become part of the arm sprites' names, as in armFistL, so renaming one
    /// changes which picture is asked for.
    /// </summary>
    public enum ArmPosition
    {
        /// <summary>An empty hand.</summary>
        Base,

        /// <summary>Something held down or behind.</summary>
        Fist,

        /// <summary>Something held up in front.</summary>
        Up,
    }

    /// <summary>Shows him without anything that he wears.</summary>
    [Velmora.Engine.Stored] public bool portraitOnly { get; set; }

    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public OtherHero? heroObject
    {
        get;
        set
        {
            if (SetObject(ref field, value))
                OnInjectedValueChanged();
        }
    }

    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public OwnHero? ownHeroObject
    {
        get;
        set
        {
            if (SetObject(ref field, value))
                OnInjectedValueChanged();
        }
    }

    [ObservableValue] public bool portraitMode { get; private set => Set(ref field, value); }

    [ObservableValue] public HeroAppearance? appearance { get; private set => Set(ref field, value); }

    [ObservableValue] public Gender gender { get; private set => Set(ref field, value); }

    /// <summary>The whole head; empty while nobody knows how he looks.</summary>
    [ObservableValue] public string picture { get; private set => Set(ref field, value); } = "";

    /// <summary>The same hero on foot, with all that he wears.</summary>
    [ObservableValue] public string standing { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public string? heroBackSpriteHairKey { get; private set => Set(ref field, value); }

    [ObservableValue] public string? heroBackWithoutHelmetSpriteHairKey { get; private set => Set(ref field, value); }

    [ObservableValue] public string? heroFrontHairSpriteKey { get; private set => Set(ref field, value); }

    [ObservableValue] public string? heroFrontHairWithoutHelmetSpriteKey { get; private set => Set(ref field, value); }

    [ObservableValue] public string? heroBaseSpriteKey { get; private set => Set(ref field, value); }

    [ObservableValue] public string? heroLeftArmSpriteKey { get; private set => Set(ref field, value); }

    [ObservableValue] public string? heroRightArmSpriteKey { get; private set => Set(ref field, value); }

    [ObservableValue] public string? heroEarsSpriteKey { get; private set => Set(ref field, value); }

    [ObservableValue] public string? heroJawSpriteKey { get; private set => Set(ref field, value); }

    [ObservableValue] public string? heroEyesBaseSpriteKey { get; private set => Set(ref field, value); }

    [ObservableValue] public string? heroEyesSpriteKey { get; private set => Set(ref field, value); }

    [ObservableValue] public string? heroMouthSpriteKey { get; private set => Set(ref field, value); }

    [ObservableValue] public string? heroNoseSpriteKey { get; private set => Set(ref field, value); }

    [ObservableValue] public string? heroBrowsBaseSpriteKey { get; private set => Set(ref field, value); }

    [ObservableValue] public string? heroBrowsSpriteKey { get; private set => Set(ref field, value); }

    [ObservableValue] public string? heroTattooSpriteKey { get; private set => Set(ref field, value); }

    [ObservableValue] public string? heroScarSpriteKey { get; private set => Set(ref field, value); }

    [ObservableValue] public string? heroBeardSpriteKey { get; private set => Set(ref field, value); }

    [ObservableValue] public string? heroBodySpriteKey { get; private set => Set(ref field, value); }

    [ObservableValue] public string? heroHelmetSpriteKey { get; private set => Set(ref field, value); }

    [ObservableValue] public string? heroBootsSpriteKey { get; private set => Set(ref field, value); }

    [ObservableValue] public string? heroBackLeftItemSpriteKey { get; private set => Set(ref field, value); }

    [ObservableValue] public string? heroBackRightItemSpriteKey { get; private set => Set(ref field, value); }

    [ObservableValue] public string? heroFrontLeftItemSpriteKey { get; private set => Set(ref field, value); }

    [ObservableValue] public string? heroFrontRightItemSpriteKey { get; private set => Set(ref field, value); }

    /// <summary>
    /// Can run many times, since both setters call it: it first lets go of what was observed, then
    /// observes the present source. A heroObject wins over an ownHeroObject when both are set.
    /// </summary>
    public override void OnInjectedValueChanged()
    {
        // Inputs may arrive before the portrait is awake.
        portraitMode = portraitOnly;
        StopObserving(formerHero);
        StopObserving(formerOwnHero);
        StopObserving(ownEquipment);
        (formerHero, formerOwnHero, ownEquipment) = (heroObject, ownHeroObject, null);
        if (heroObject is not null)
            ObserveWhole(heroObject, UpdateWithHero, deepObserve: true, instantlyCallWhenFilled: true);
        else if (portraitMode)
            ObserveWhole(ownHeroObject, UpdateWithOwnHero, deepObserve: true, instantlyCallWhenFilled: true);
        else if (ownHeroObject is not null)
        {
            // Kept in a field, because the handler reads it and the next call has to stop
            // observing it.
            ownEquipment = HeroEquipment.GetFromOwnPlayerHeroEquipment();
            // Whichever comes last completes the picture.
            ObserveWhole(ownEquipment, UpdateWithOwnHeroAndEquipment, deepObserve: true, instantlyCallWhenFilled: true);
            ObserveWhole(ownHeroObject, UpdateWithOwnHeroAndEquipment, deepObserve: true, instantlyCallWhenFilled: true);
        }
    }

    private void UpdateWithHero()
    {
        (gender, appearance) = (heroObject!.gender, heroObject.appearance);
        // A portrait shows nothing that is worn, so equipment isn't read: bare head, empty hands.
        if (portraitMode)
            UpdateSprites(hasHelmet: false, ArmPosition.Base, ArmPosition.Base);
        else
            PopulateWithEquipment(heroObject.equipment ?? new());
    }

    private void UpdateWithOwnHero()
    {
        UpdateWithOwnHeroNotSprites();
        UpdateSprites(hasHelmet: false, ArmPosition.Base, ArmPosition.Base);
    }

    private void UpdateWithOwnHeroAndEquipment()
    {
        UpdateWithOwnHeroNotSprites();
        // While the equipment is still on its way he is drawn with none, so the face needn't wait
        // for it; the observer of the equipment then draws him again.
        PopulateWithEquipment(ownEquipment is { isFilled: true } ? ownEquipment.ConvertToEquipment() : new());
    }

    private void UpdateWithOwnHeroNotSprites() => (gender, appearance) = (ownHeroObject!.gender, ownHeroObject.GetAppearance);

    private void PopulateWithEquipment(Equipment equipment)
    {
        // Without armour he wears the plain clothes in the colour of his tribe. HeadLayers tells
        // the two apart by the beginning "armor", so that prefix must stay the same in both
        // places.
        heroBodySpriteKey = equipment.body is { } armour ? Key("armor-", armour.typeId) : "basic-clothing-" + appearance?.colors?.tribeColor;
        // Without a helmet this is the bare word "helmet", not null, and likewise "boots" below.
        // The code that joins the layers compares with just these words to leave them out.
        heroHelmetSpriteKey = Key("helmet", equipment.helmet?.typeId);
        heroBootsSpriteKey = Key("boots", equipment.shoes?.typeId);
        (heroFrontLeftItemSpriteKey, heroBackLeftItemSpriteKey) = ItemKeys(equipment.leftHand);
        (heroFrontRightItemSpriteKey, heroBackRightItemSpriteKey) = ItemKeys(equipment.rightHand);
        // Has to stay last: picture and standing are put together from the keys set above.
        UpdateSprites(equipment.helmet is not null, ArmFor(equipment.leftHand), ArmFor(equipment.rightHand));
    }

    private void UpdateSprites(bool hasHelmet, ArmPosition leftArm, ArmPosition rightArm)
    {
        // Without appearance or colours nothing is touched: picture stays empty if it was never
        // built, and otherwise keeps its last value.
        if (appearance is not { colors: { } colors } look)
            return;
        var helmet = hasHelmet ? "-helmet" : "";
        // Hair has a second form for under a helmet. With hair 3 and the colour brown the names
        // are back-hair3-helmet-brown and, without a helmet, back-hair3-brown.
        heroBackSpriteHairKey = Key("back-hair", look.hair, helmet, colors.hairColor);
        heroBackWithoutHelmetSpriteHairKey = Key("back-hair", look.hair, "", colors.hairColor);
        heroFrontHairSpriteKey = Key("front-hair", look.hair, helmet, colors.hairColor);
        heroFrontHairWithoutHelmetSpriteKey = Key("front-hair", look.hair, "", colors.hairColor);
        heroBaseSpriteKey = "base-" + colors.skinColor;
        heroEarsSpriteKey = Key("ears", look.ears, "", colors.skinColor);
        heroJawSpriteKey = Key("jaw", look.jaw, "", colors.skinColor);
        // The eyes are two layers of the same number, one in the colour of the skin and one in
        // that of the eyes; the brows below do the same with skin and hair.
        heroEyesBaseSpriteKey = Key("eyes", look.eyes, "", colors.skinColor);
        heroEyesSpriteKey = Key("eyes", look.eyes, "", colors.eyeColor);
        heroMouthSpriteKey = Key("mouth", look.mouth, "", colors.skinColor);
        heroNoseSpriteKey = Key("nose", look.nose, "", colors.skinColor);
        heroBrowsBaseSpriteKey = Key("brows", look.brows, "", colors.skinColor);
        heroBrowsSpriteKey = Key("brows", look.brows, "", colors.hairColor);
        // A missing tattoo or scar gives null, and so no layer. Most other features are named even
        // without a number: a missing beard becomes front-beard-brown, which HeadLayers has to
        // leave out itself.
        heroTattooSpriteKey = look.tattoo is { } tattoo ? Key("tattoo", tattoo) : null;
        heroScarSpriteKey = look.scar is { } scar ? Key("scar", scar, "", colors.skinColor) : null;
        heroBeardSpriteKey = Key("front-beard", look.beard, "", colors.hairColor);
        heroLeftArmSpriteKey = $"arm{leftArm}L-{colors.skinColor}";
        heroRightArmSpriteKey = $"arm{rightArm}R-{colors.skinColor}";
        // The order of the layers is part of the name, and empty ones drop out without leaving a
        // double comma. Reordering HeadLayers therefore gives the same hero another name.
        var head = string.Join(',', HeadLayers(colors).Where(static layer => !string.IsNullOrEmpty(layer)));
        picture = "heroes/" + head;
        // Starts from the same head and adds boots and one key for each hand. ItemKeys fills
        // either the front or the back key of a thing, so the fallback finds the one that is set.
        standing = "heroes/standing," + string.Join(',', new[]
        {
            head, heroBootsSpriteKey == "boots" ? null : heroBootsSpriteKey, heroFrontLeftItemSpriteKey ?? heroBackLeftItemSpriteKey, heroFrontRightItemSpriteKey ?? heroBackRightItemSpriteKey,
        }.Where(static layer => !string.IsNullOrEmpty(layer)));
    }

    // Only what can be seen of a head and its shoulders, so that a new sword doesn't draw it anew.
    private IEnumerable<string?> HeadLayers(Colors colors) =>
    [
        gender == Gender.female ? "female" : null, heroBaseSpriteKey, heroJawSpriteKey, heroEyesSpriteKey, heroNoseSpriteKey, heroMouthSpriteKey, heroEarsSpriteKey,
        heroBrowsSpriteKey, heroFrontHairWithoutHelmetSpriteKey, appearance!.beard is null ? null : heroBeardSpriteKey, heroScarSpriteKey, heroTattooSpriteKey,
        "basic-clothing-" + colors.tribeColor, portraitMode || heroBodySpriteKey?.StartsWith("armor", StringComparison.Ordinal) != true ? null : heroBodySpriteKey,
        portraitMode || heroHelmetSpriteKey == "helmet" ? null : heroHelmetSpriteKey,
    ];

    /// <summary>
    /// Exactly one of the two is set for a thing in the hand. Type 30 gives itm30 in front with the
    /// arm Up, type 20 gives itm20 in front with a Fist, and type 61, in neither set, gives itm61
    /// behind him.
    /// </summary>
    private static (string? Front, string? Back) ItemKeys(InventoryItem? item) => item is null
        ? (null, null)
        : UpFrontItems.Contains(item.typeId) || DownFrontItems.Contains(item.typeId) ? (Key("itm", item.typeId), null) : (null, Key("itm", item.typeId));

    private static ArmPosition ArmFor(InventoryItem? item) =>
        item is null ? ArmPosition.Base : UpFrontItems.Contains(item.typeId) ? ArmPosition.Up : ArmPosition.Fist;

    /// <summary>
    /// A null number leaves the layer's name alone, which is where the bare "helmet" and "boots"
    /// come from. The invariant culture keeps the names the same whatever language is set.
    /// </summary>
    private static string Key(string layer, int? number) => layer + number?.ToString(CultureInfo.InvariantCulture);

    private static string Key(string layer, int? number, string helmet, string? color) => $"{Key(layer, number)}{helmet}-{color}";

    /// <summary>
    /// Both ends belong to a range: (28, 33) gives the six numbers 28 to 33, and (127, 127) gives
    /// just one.
    /// </summary>
    private static HashSet<int> Numbers((int First, int Last)[] ranges) => [.. ranges.SelectMany(static range => Enumerable.Range(range.First, range.Last - range.First + 1))];
}
