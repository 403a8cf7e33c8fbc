/*
 * Finds recipes for unit pictures by name and draws them at whatever scale is asked for. Find
 * settles the kind of picture, Choose splits units into animals, machines and soldiers, and Make
 * turns a scale into a size in pixels. Models are built only when a recipe is drawn, and anew for
 * each drawing.
 */
namespace Velmora.Pictures;

/// <summary>
/// "units/21" is the first unit of tribe 3: (tribe − 1) × 10 + number, as the game counts them. "units/hero" is any hero,
/// "units/trap" what the trapper builds, which also has the number 119.
/// </summary>
public static class UnitPictures
{
    private const float Size = 64;
    private const float Frame = 256;
    private const int Tribes = 8;

    /// <summary>
    /// The fixed names come first, since 119 lies beyond the 80 units of the tribes. Unit 30 gives
    /// tribe 3 and number 10, because 1 is taken off before dividing and added again. Other names
    /// give null.
    /// </summary>
    public static Recipe? Find(string name) => name switch
    {
        "units/hero" => Make(Paint(static () => Soldier.All[0] with { Headgear = Headgear.Wreath, Armour = Armour.Muscle, Weapon = Weapon.Sword, Shield = Shield.Great })),
        "units/trap" or "units/119" => Make(static size => Portrait.Draw(Trap(), size, -20, 34)),
        _ => Name.Numbers(name, "units/") is [>= 1 and <= Tribes * 10 and var unit] ? Make(Choose((unit - 1) / 10 + 1, (unit - 1) % 10 + 1)) : null,
    };

    private static Recipe Make(Func<int, SKBitmap> draw) => new(new(Size, Size), scale => draw((int)MathF.Round(Size * scale)));

    private static Func<int, SKBitmap> Choose(int tribe, int number)
    {
        // Tribe 4 is settled before the machines, so its numbers 7 and 8 are animals too.
        if (tribe == 4)
            return size => Portrait.Draw(new Animal(number), size, -20, 10);
        if (number is 7 or 8)
        {
            var owner = Tribe.Of(tribe);
            return number == 7
                ? size => Portrait.Draw(Machine(owner, -58, static builder => builder.Ram()), At(size, 92, 118, 196, -8, 20))
                : size => Portrait.Draw(Machine(owner, 200, static builder => builder.Catapult()), At(size, 92, 132, 196, -20, 20));
        }
        return Paint(() => Soldier.All.First(soldier => soldier.Tribe == tribe && soldier.Number == number));
    }

    private static Func<int, SKBitmap> Paint(Func<Soldier> find)
    {
        // Puts off reading the table of units until the first drawing, and then keeps the soldier
        // for later sizes. A unit without a line in the table therefore fails on drawing, not in
        // Find.
        var soldier = new Lazy<Soldier>(find);
        return size => Portrait.Draw(soldier.Value.Build(), soldier.Value.IsRiding ? At(size, 138, 122, 219) : At(size, 148, 126, 228));
    }

    /// <summary>Places are told for a picture of 256 pixels.</summary>
    private static Viewpoint At(int size, float unit, float x, float y, float turn = -22, float height = 10)
    {
        // At 64 pixels the factor is 0.25, so a unit of 148 becomes 37 and the framing stays the
        // same at each size.
        var scale = size / Frame;
        return Viewpoint.Portrait(size, size, unit * scale, x * scale, y * scale, turn, height);
    }

    private static Builder Machine(Tribe tribe, float turn, Action<Builder> build)
    {
        var builder = tribe.MakeBuilder(3);
        using var _ = builder.At(0, 0, 0, turn);
        build(builder);
        return builder;
    }

    private static Builder Trap()
    {
        var builder = Tribe.Greencloaks.MakeBuilder(3);
        builder.Pits(0, 1);
        return builder;
    }
}
