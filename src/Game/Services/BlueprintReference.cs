namespace DODezade.Utilities;

/// <summary>Names the blueprint that something belongs to.</summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class BlueprintReference : Attribute
{
    public string name { get; set; } = "";
}
