/*
 * Puts a hero together from a HeroLook. The constructor derives the shape and the materials; then
 * the caller picks Bust or Stand, which builds the figure and returns the same object. Both go
 * through Features, which works in head units: Bust builds in them directly, while Stand first
 * dresses the body in a frame at the hips and then opens a second frame from place and scale for
 * the head.
 */
namespace Velmora.Pictures;

/// <summary>A hero's head with all that one can choose, on its own or on a standing body.</summary>
internal sealed partial class Hero : Figure
{
    private readonly HeroLook look;
    private readonly HeroShape shape;
    private readonly Vector3 place;
    private readonly float scale, coarseness;
    private readonly Material hair, skin;

    /// <param name="place">Where the middle of the head is.</param>
    /// <param name="scale">How large it is; 1 for a portrait.</param>
    /// <param name="coarseness">1 for large pictures, more for small ones.</param>
    public Hero(HeroLook look, Vector3 place = default, float scale = 1, float coarseness = 1) : base(tribe: 1, seed: 5)
    {
        (this.look, this.place, this.scale, this.coarseness) = (look, place, scale, coarseness);
        shape = new(look);
        // MakeHair and MakeSkin read scale at once for the grain, so the fields have to be set
        // before; look and shape are read inside the skin's callback.
        hair = MakeHair(Light(look.HairColor));
        skin = MakeSkin(Light(look.SkinColor));
        Skin = Wear.Smooth(look.SkinColor, 0.12f);
        Cloth = Wear.Rough(look.ClothColor);
    }

    /// <summary>Head and shoulders.</summary>
    public Hero Bust()
    {
        // Opens no frame of its own, so place and scale have to keep their defaults for OnHead to
        // agree with what is built here.
        Solid(p => Distance.Join(shape.Head(p), shape.Shoulders(p), 0.14f), V(-1.75f, -1.3f, -2.9f), V(1.75f, 1.3f, 1.35f), 0.026f * coarseness, skin);
        Features();
        Clothes();
        return this;
    }

    /// <summary>The whole hero on foot, with feet at z = 0.</summary>
    public Hero Stand()
    {
        const float hips = 0.98f;
        // Tested from the highest number down: 86 misses the first two limits and gives Scales,
        // and anything below 82 leaves the plain tunic.
        var armour = look.Armour switch { >= 91 => Armour.Bands, >= 88 => Armour.Muscle, >= 85 => Armour.Scales, >= 82 => Armour.Leather, _ => Armour.Tunic };
        using (At(0, 0, hips))
        {
            Shoes();
            var weapon = ThingPictures.WeaponOf(look.Weapon);
            var isLong = weapon is Weapon.None or Weapon.Spear or Weapon.Javelin or Weapon.Lance;
            var (right, left) = (isLong ? V(-0.58f, -0.24f, 0.30f) : V(-0.62f, -0.20f, 0.40f), V(0.46f, -0.30f, 0.12f));
            var up = V(isLong ? -0.08f : -0.26f, -0.05f, 1);
            var hasShield = look.LeftHand is 76 or 77 or 78;
            // Worked out before the tunic, because it takes the same two arms that Arm draws
            // afterwards.
            var (rightArm, leftArm) = (weapon == Weapon.None ? Hanging(-1) : Raised(-1, right), hasShield ? Raised(1, left) : OnHip(1));
            Tunic(rightArm, leftArm, over: armour == Armour.Tunic ? 0 : Thickness);
            if (armour != Armour.Tunic)
                WearArmour(armour);
            Arm(rightArm, weapon == Weapon.None ? null : up);
            Arm(leftArm, hasShield ? V(0, 0, 1) : null);
            // Set before Carry, so that the weapon is built with the metal and shaft of its own
            // quality.
            if (weapon != Weapon.None)
                (Blades, Shafts) = (Thing.MetalOf(ThingPictures.QualityOf(look.Weapon)), Thing.ShaftOf(ThingPictures.QualityOf(look.Weapon)));
            // Whatever is as long as he stands on the ground.
            using (Hold(isLong ? right - up * 0.41f : right, up))
                Carry(weapon);
            using (At(left + V(0.04f, -0.12f, 0.02f), 12))
                Bear(look.LeftHand switch { 76 => Shield.Wicker, 77 => Shield.Hexagon, 78 => Shield.Great, _ => Shield.None });
        }
        // Opened after the frame at the hips has closed, so that place is not counted from the
        // hips. It lasts to the end of the method and so holds for Features, too.
        using var _ = At(place, 0, scale);
        Solid(p => Distance.Join(shape.Head(p), Distance.Capsule(p, V(0, 0.16f, -0.55f), V(0, 0.22f, -1.45f), look.IsWoman ? 0.32f : 0.42f, look.IsWoman ? 0.34f : 0.44f), 0.14f), V(-1.1f, -1.3f, -1.9f), V(1.1f, 1.3f, 1.35f), 0.034f * coarseness, skin);
        Features();
        return this;
    }

    private void Features()
    {
        var gear = GearOf(look.Helmet);
        // Hood and helmet take the place of ears and front hair; BackHair is still built, as it
        // falls over neck and shoulders.
        var isCovered = gear is Gear.Hood or Gear.Helmet;
        Solid(shape.Lids, V(-0.62f, -0.95f, -0.2f), V(0.62f, -0.4f, 0.32f), 0.011f * coarseness, skin);
        if (!isCovered)
            Solid(shape.Ears, V(-1.15f, -0.25f, -0.4f), V(1.15f, 0.5f, 0.5f), 0.02f * coarseness, skin);
        Eyes();
        EyeBrows();
        BackHair();
        if (!isCovered)
            FrontHair(isUnderHat: gear == Gear.Hat);
        // Null means no beard, whereas 0 is a variant like the others.
        if (look.Beard is { } beard)
            Beard(beard);
        switch (gear)
        {
            case Gear.Band:
                HeadBand();
                break;
            case Gear.Hood:
                Hood();
                break;
            case Gear.Helmet:
                Helmet();
                break;
            case Gear.Hat:
                Hat();
                break;
        }
    }

    /// <summary>A point of the picture as the head sees it.</summary>
    private Vector3 OnHead(Vector3 point) => (point - place) / scale;

    /// <summary>
    /// Side −1 is negative x, where Stand puts the weapon hand; the callbacks multiply x by the
    /// side to mirror what they build.
    /// </summary>
    private static void Pair(Action<int> build)
    {
        build(-1);
        build(1);
    }
}
