namespace Velmora.Pictures;

/// <summary>
/// Builds what stands in a village. All tribes share the parts; how they raise houses, towers and walls is told in their own classes.
/// Each part is built around the place that is set with <see cref="Model.At(float, float, float, float, float)"/>.
/// </summary>
public abstract partial class Builder(Style look, int seed, int stage) : Model(seed)
{
    /// <summary>Houses stand on a plinth of this height.</summary>
    protected const float Plinth = 0.22f;

    public Style Look { get; } = look;

    /// <summary>0 for levels 1 to 4, then one more at the levels 5, 10 and 15.</summary>
    public int Stage { get; } = stage;

    public void House(House house)
    {
        var ridge = Raise(house);
        if (house.HasChimney && HasChimneys)
            Chimney(house.Width * 0.26f, house.Depth * 0.12f, Plinth + house.Height * 0.6f, ridge + 0.28f);
    }

    /// <summary>A tower twice as wide as <paramref name="half"/>.</summary>
    public abstract void Tower(float half, float height);

    /// <summary>The body of a windmill, without its sails.</summary>
    public abstract void Mill(float radius, float height);

    /// <summary>One length of the wall around the village, see <see cref="WallSpan"/>.</summary>
    public abstract void Wall(WallSpan span);

    public virtual void Tree(float scale) => Broadleaf(scale, Stock.Leaves);

    /// <summary>A crown on the most splendid houses.</summary>
    public virtual void Crown(float radius) => Flag(1.7f, Stock.Cloth("#e7b94a"));

    /// <summary>The roof of a treasury.</summary>
    public virtual void VaultRoof(float width, float depth, float height)
    {
        using var _ = At(0, 0, Hip(Look.Roof with { Pitch = 0.65f, Overhang = 0.16f, Flare = 0.04f, Thickness = 0.1f }, width * 0.92f, depth * 0.92f, height));
        Turned(0, 0, [(0.08f, 0), (0.15f, 0.14f), (0.02f, 0.42f)], Stock.Gold, 8);
    }

    /// <summary>A store for grain on feet of stone.</summary>
    public virtual void SiloBody(float radius, float floor, float height)
    {
        Turned(0, 0, [(radius, floor), (radius * 1.02f, floor + height / 2), (radius, floor + height)], SiloWall, 20);
        Turned(0, 0, [(radius * 1.04f, floor + height * 0.46f), (radius * 1.04f, floor + height * 0.56f)], Look.Beam, 20);
        Cone(floor + height + 0.02f, radius * 1.28f, radius * 1.25f);
    }

    protected virtual Material SiloWall => Look.Wall;

    protected virtual bool HasChimneys => true;

    /// <summary>Builds the house and returns the height of its ridge.</summary>
    protected abstract float Raise(House house);
}
