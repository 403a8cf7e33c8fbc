/*
 * Writes the loaded settings of the plug-in modules to the log, and sends a test message to the
 * testing endpoint. ShowState loads a new instance of each settings type and lists its public
 * fields through Describe. It then asks each service that FindServices returns whether its
 * settings are there.
 */
using System.Reflection;

namespace PluginFramework.Core.Code;

/// <summary>What the settings of the modules are, and whether they are complete.</summary>
public sealed class PluginSettingsTestController : PluginTestController
{
    public PluginSettingsTestController() => buttons =
    [
        new("State", ShowState),
        new("Testing Endpoint", static () => ServiceTestingEndpoint.SendAside("test", """{"ping":"pong"}""")),
    ];

    private static void ShowState()
    {
        foreach (var type in PluginFrameworkSettings.GetAllSettingTypes())
        {
            var settings = (PluginFrameworkSettings)Activator.CreateInstance(type)!;
            settings.LoadGlobalAndLocal();
            Write($"{type.FullName}\n{string.Concat(type.GetFields(BindingFlags.Public | BindingFlags.Instance).Select(field => $"\t{field.Name}: {Describe(field, settings)}\n"))}");
        }

        Write($"Implemented services and plugin settings state:{string.Concat(FindServices().Select(static service =>
            $"\n\t{service.GetType().Name}(necessary): {service.AllSettingsAvailable(true)}\n\t{service.GetType().Name}(all): {service.AllSettingsAvailable(false)}"))}");
    }

    /// <summary>
    /// The cast needs a string field; another type would throw. A filled secret shows as "(set)",
    /// while an empty one stays empty, so a missing secret can still be noticed.
    /// </summary>
    private static string Describe(FieldInfo field, PluginFrameworkSettings settings)
    {
        var value = (string?)field.GetValue(settings) ?? "";
        return value.Length > 0 && field.IsDefined(typeof(SecretAttribute)) ? "(set)" : value;
    }

    /// <summary>
    /// FlattenHierarchy also finds an Instance property inherited from a base class. Types without
    /// one, or whose Instance is null, give null, which OfType drops.
    /// </summary>
    private static IEnumerable<ISettingsAvailable> FindServices() =>
        typeof(ISettingsAvailable).Assembly.GetTypes().Where(static type => type.IsClass && typeof(ISettingsAvailable).IsAssignableFrom(type))
            .Select(static type => type.GetProperty("Instance", BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy)?.GetValue(null))
            .OfType<ISettingsAvailable>();
}
