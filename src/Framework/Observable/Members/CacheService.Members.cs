using System.Reflection;
using Velmora.Engine;

namespace RADadedudev;

// What is known of each class, found once: its members by name.
public static partial class CacheService
{
    private const BindingFlags PublicMembers = BindingFlags.Instance | BindingFlags.Public;

    private static readonly Dictionary<Type, IReadOnlyDictionary<string, MemberInfoWrapper>> objectFieldInfo = Findings.Table<Type, IReadOnlyDictionary<string, MemberInfoWrapper>>();
    private static readonly Dictionary<Type, IReadOnlyDictionary<string, MemberInfoWrapper>> objectPropertyInfo = Findings.Table<Type, IReadOnlyDictionary<string, MemberInfoWrapper>>();
    private static readonly Dictionary<Type, IReadOnlyDictionary<string, MethodInfo>> objectMethodInfo = Findings.Table<Type, IReadOnlyDictionary<string, MethodInfo>>();

    /// <summary>
    /// The members that take part in bindings and fills: public fields, and properties marked as observable. Records whose class
    /// name ends in "DTO" take part with all their properties, written with a small first letter.
    /// </summary>
    public static IReadOnlyDictionary<string, MemberInfoWrapper> GetObjectInfo(Type objToAnalyze)
    {
        if (objectFieldInfo.TryGetValue(objToAnalyze, out var known))
            return known;

        var isRecord = objToAnalyze.Name.EndsWith("DTO", StringComparison.Ordinal);
        var members = new Dictionary<string, MemberInfoWrapper>();
        foreach (var field in objToAnalyze.GetFields(PublicMembers))
            members.TryAdd(field.Name, new(field));
        foreach (var property in Properties(objToAnalyze))
        {
            if (isRecord)
                members.TryAdd(char.ToLowerInvariant(property.Name[0]) + property.Name[1..], new(property));
            else if (property.IsDefined(typeof(ObservableValueAttribute), inherit: true))
                members.TryAdd(property.Name, new(property));
        }

        return objectFieldInfo[objToAnalyze] = members;
    }

    /// <summary>All public properties, marked or not.</summary>
    public static IReadOnlyDictionary<string, MemberInfoWrapper> GetObjectPropertyInfo(Type objToAnalyze)
    {
        if (objectPropertyInfo.TryGetValue(objToAnalyze, out var known))
            return known;

        var members = new Dictionary<string, MemberInfoWrapper>();
        foreach (var property in Properties(objToAnalyze))
            members.TryAdd(property.Name, new(property));
        return objectPropertyInfo[objToAnalyze] = members;
    }

    /// <summary>The methods that a view may call.</summary>
    public static IReadOnlyDictionary<string, MethodInfo> GetObjectMethods(Type objToAnalyze)
    {
        if (objectMethodInfo.TryGetValue(objToAnalyze, out var known))
            return known;

        var methods = new Dictionary<string, MethodInfo>();
        foreach (var method in objToAnalyze.GetMethods(PublicMembers))
        {
            if (method.IsDefined(typeof(UICallableAttribute), inherit: true))
                methods.TryAdd(method.Name, method);
        }

        return objectMethodInfo[objToAnalyze] = methods;
    }

    /// <summary>One of the methods that a view may call. .NET keeps much of each method that it was asked for, and a class inherits hundreds.</summary>
    public static MethodInfo? FindObjectMethod(Type objToAnalyze, string name) =>
        Array.Find(objToAnalyze.GetMember(name, MemberTypes.Method, PublicMembers), static method => method.IsDefined(typeof(UICallableAttribute), inherit: true)) as MethodInfo;

    public static void clearObjectInfoCache()
    {
        objectFieldInfo.Clear();
        objectPropertyInfo.Clear();
        objectMethodInfo.Clear();
    }

    // The most derived first, so that a member that hides another one wins.
    private static IEnumerable<PropertyInfo> Properties(Type type) =>
        type.GetProperties(PublicMembers).Where(static property => property.GetIndexParameters().Length == 0 && property.GetMethod?.IsPublic == true);
}
