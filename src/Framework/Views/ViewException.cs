namespace Velmora.Framework;

/// <summary>What is wrong at one place of a view file: what was asked, and what there is.</summary>
public sealed record ViewFault(string File, int Line, string Text)
{
    public override string ToString() => $"{File}.xml, line {Line}: {Text}";
}

/// <summary>All faults of a view file at once.</summary>
public sealed class ViewException(IReadOnlyList<ViewFault> faults) : Exception(string.Join(Environment.NewLine, faults))
{
    public IReadOnlyList<ViewFault> Faults => faults;
}
