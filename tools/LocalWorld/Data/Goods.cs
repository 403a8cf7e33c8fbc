namespace Velmora.LocalWorld.Data;

/// <summary>Amounts of wood, clay, iron and crop: a cost, a load, a gift.</summary>
public readonly record struct Goods(int Wood, int Clay, int Iron, int Crop)
{
    public int Sum => Wood + Clay + Iron + Crop;

    /// <summary>The four amounts in a row.</summary>
    public int[] Amounts => [Wood, Clay, Iron, Crop];

    public static Goods Of(IReadOnlyList<int> amounts) => new(amounts[0], amounts[1], amounts[2], amounts[3]);

    public static Goods operator +(Goods a, Goods b) => new(a.Wood + b.Wood, a.Clay + b.Clay, a.Iron + b.Iron, a.Crop + b.Crop);

    public static Goods operator *(Goods a, int times) => new(a.Wood * times, a.Clay * times, a.Iron * times, a.Crop * times);

    public Goods Each(Func<int, int> change) => new(change(Wood), change(Clay), change(Iron), change(Crop));

    public static Goods All(int amount) => new(amount, amount, amount, amount);
}
