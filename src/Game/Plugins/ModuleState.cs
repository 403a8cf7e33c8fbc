namespace PluginFramework.Core.Code;

/// <summary>How far a module over an outside service has come.</summary>
public enum ModuleState
{
    None = 0,
    Init = 1,
    Initialized = 2,
    Ready = 3,
    Failed = 4,
}
