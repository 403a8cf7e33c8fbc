using System.Diagnostics.CodeAnalysis;

namespace Velmora.Engine;

/// <summary>A node or a component. Once destroyed it compares equal to null, so a reference that was kept tells the truth.</summary>
public abstract class EngineObject
{
    public bool IsDestroyed { get; internal set; }

    public static bool operator ==(EngineObject? left, EngineObject? right) =>
        ReferenceEquals(left, right) || (IsMissing(left) && IsMissing(right));

    public static bool operator !=(EngineObject? left, EngineObject? right) => !(left == right);

    public static bool IsMissing([NotNullWhen(false)] EngineObject? value) => value is null || value.IsDestroyed;

    public override bool Equals(object? obj) => ReferenceEquals(this, obj);

    public override int GetHashCode() => System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(this);
}
