namespace Velmora.Contract;

/// <summary>The members of an enumeration by their names, whatever the case of the letters.</summary>
internal static class EnumNames<T> where T : struct, Enum
{
    private static readonly Dictionary<string, T> byName = Enum.GetValues<T>().ToDictionary(value => value.ToString(), StringComparer.OrdinalIgnoreCase);

    public static T? Find(string name) => byName.TryGetValue(name, out var value) ? value : null;
}
