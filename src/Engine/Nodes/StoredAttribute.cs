namespace Velmora.Engine;

/// <summary>
/// Marks what a component is made of, as opposed to what it has become while running:
/// copies of a subtree carry these fields and properties, and view files may set them by name.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class StoredAttribute : Attribute;

/// <summary>A plain settings object inside a stored member; copying a subtree copies it too instead of sharing it.</summary>
public interface IStoredData;
