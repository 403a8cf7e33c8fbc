namespace PluginFramework.Core.Code;

/// <summary>A setting of which others may know only whether it is set.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SecretAttribute : Attribute;
