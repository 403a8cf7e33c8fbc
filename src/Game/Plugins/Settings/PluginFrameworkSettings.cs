/*
 * Makes one settings object for each requested class, lays the text assets over its defaults and
 * keeps it in Known until the process state is reset. Get calls LoadGlobalAndLocal on the first
 * request, which runs OverrideDefault twice; the local asset comes last and so wins. Read turns an
 * asset into names and texts.
 */
using System.Reflection;
using System.Text.Json;
using Velmora.Framework;

namespace PluginFramework.Core.Code;

/// <summary>
/// Settings of a module: public text fields with defaults, which two optional text assets replace field by field,
/// first the one named after the class with "_global", then the one with "_local".
/// </summary>
public abstract class PluginFrameworkSettings
{
    private static readonly Dictionary<string, PluginFrameworkSettings> Known = [];
    private static List<Type>? types;

    static PluginFrameworkSettings() => ProcessState.OnReset(Known.Clear);

    public static T? Get<T>() where T : PluginFrameworkSettings, new()
    {
        if (!Known.TryGetValue(typeof(T).Name, out var settings))
        {
            settings = new T();
            settings.LoadGlobalAndLocal();
            Known[typeof(T).Name] = settings;
        }
        return settings as T;
    }

    public static IReadOnlyList<Type> GetAllSettingTypes() => types ??=
        [.. typeof(PluginFrameworkSettings).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(PluginFrameworkSettings)) && !type.IsAbstract)];

    public void LoadGlobalAndLocal()
    {
        OverrideDefault(local: false, overrideWithEmpty: false);
        OverrideDefault(local: true, overrideWithEmpty: false);
    }

    public void OverrideDefault(bool local, bool overrideWithEmpty)
    {
        // A missing or unreadable asset leaves the fields as they are.
        if (TextAssets.Find(GetType().Name + (local ? "_local" : "_global")) is not { } text || Read(text) is not { } values)
            return;
        // Public instance fields of a settings class must be able to hold a string, or SetValue
        // throws.
        foreach (var field in GetType().GetFields(BindingFlags.Public | BindingFlags.Instance))
        {
            // Null when the asset doesn't name the field, so overrideWithEmpty clears such a field
            // too.
            var value = values.GetValueOrDefault(field.Name);
            if (overrideWithEmpty || !string.IsNullOrEmpty(value))
                field.SetValue(this, value);
        }
    }

    private static Dictionary<string, string>? Read(string text)
    {
        try
        {
            using var document = JsonDocument.Parse(text);
            if (document.RootElement.ValueKind != JsonValueKind.Object)
                return null;
            var values = new Dictionary<string, string>();
            // The last of several members with the same name counts. The number 1 becomes "1",
            // true becomes "True" and null an empty text.
            foreach (var member in document.RootElement.EnumerateObject())
                values[member.Name] = member.Value.ToString();
            return values;
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
