using Velmora.Engine;

namespace RADadedudev;

/// <summary>Draws the picture beside it by one of several materials, chosen by a number or, as 0 or 1, by the conditions.</summary>
public sealed class MaterialSelectDatabinding : DatabindingWithLogic
{
    /// <summary>By number; null for a picture as it is. Where there is no entry, nothing changes.</summary>
    [Stored] public Dictionary<int, Material?> availableMaterials { get; set; } = [];

    [Stored] public bool useBooleanComparison { get; set; }

    public void UpdateTargetWithIndex(int index)
    {
        if (availableMaterials.TryGetValue(index, out var material) && Node.Get<IHasMaterial>() is { } picture)
            picture.Material = material;
    }

    protected override void UpdateTarget()
    {
        if (GetNextBoundObject(0)?.GetValue() is not { } value)
            return;
        UpdateTargetWithIndex(useBooleanComparison ? EvaluateLogics() ? 1 : 0 : MemberInfoWrapper.TypeConvert<int>(value));
    }
}
