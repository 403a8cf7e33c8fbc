using Velmora.Engine;

namespace RADadedudev;

/// <summary>Writes one of several things into a property, chosen by a number or, as 0 or 1, by the conditions.</summary>
public abstract class ComponentObjectBinding : ComponentPropertyBinding
{
    [Stored] public bool useBooleanComparison { get; set; }

    protected override void UpdateTarget()
    {
        if (GetNextBoundObject(0) is not { } first || !HasTarget(first))
            return;
        if (useBooleanComparison)
            UpdateTargetWithIndex(EvaluateLogics() ? 1 : 0);
        else if (first.GetValue() is { } value)
            UpdateTargetWithIndex(MemberInfoWrapper.TypeConvert<int>(value));
    }

    protected abstract void UpdateTargetWithIndex(int index);
}
