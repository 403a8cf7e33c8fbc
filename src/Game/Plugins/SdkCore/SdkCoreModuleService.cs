using PluginFramework.Core.Code;
using Velmora.Game.Plugins;

namespace PluginFramework.Modules.SdkCore.Code;

/// <summary>Checks once whether the outside services can be used, and tells the modules that wait for it.</summary>
public sealed class SdkCoreModuleService : Singleton<SdkCoreModuleService>
{
    /// <summary>Once, when the check has ended; later comers find <see cref="Initialized"/> set instead.</summary>
    public event Action<bool>? InitCallback;

    public ModuleState State { get; private set; }

    public bool Initialized { get; private set; }

    public bool Available { get; private set; }

    public void Init()
    {
        if (State != ModuleState.None)
            return;
        State = ModuleState.Init;
        OutsideServices.Core.CheckAndFixDependencies().Then(End).Catch(error => End(error.Message));
    }

    /// <summary>Tells at once when the check has ended, else starts it and tells when it does.</summary>
    public void WhenChecked(Action<bool> tell)
    {
        if (Initialized)
        {
            tell(Available);
            return;
        }
        InitCallback -= tell;
        InitCallback += tell;
        Init();
    }

    private void End(string status)
    {
        if (IsDestroyed || Initialized)
            return;
        Initialized = true;
        State = ModuleState.Initialized;
        Available = status == LocalSdkCore.Available;
        if (!Available)
            Log.Error($"Could not resolve all dependencies of the outside services: {status}", nameof(SdkCoreModuleService));
        var waiting = InitCallback;
        InitCallback = null;
        waiting?.Invoke(Available);
    }
}
