/*
 * Copies the members marked as stored from one object to another of its class, by reflection.
 * PlanOf finds them per class and splits them into plain ones, copied directly, and linked ones,
 * which go through CopyValue; for settings objects that leads back into Copy. Node makes the new
 * components with Make and enters them in the copies map before it calls Copy, so references in
 * either direction find their counterpart.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Velmora.Engine;

/// <summary>One stored field or property of a class of components.</summary>
public sealed record StoredMember(string Name, Type Type, Func<object, object?> Get, Action<object, object?> Set);

/// <summary>The stored members of each class, found once.</summary>
public static class StoredMembers
{
    /// <summary>
    /// DeclaredOnly, since private members of base classes don't show up on a derived class; PlanOf
    /// asks each level by itself.
    /// </summary>
    private const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<Type, Plan> Plans = Findings.SharedTable<Type, Plan>();

    private sealed record Plan(IReadOnlyList<StoredMember> Members, MemberAccess[] Plain, MemberAccess[] Linked);

    /// <summary>Finds the members of a class before the first copy needs them. From any thread.</summary>
    public static void Learn(Type type) => PlanOf(type);

    internal static Component Make(Type type) => (Component)MakeObject(type);

    internal static void Copy(object from, object to, IReadOnlyDictionary<EngineObject, EngineObject> copies)
    {
        var plan = PlanOf(from.GetType());
        foreach (var member in plan.Plain)
            member.Copy(from, to);
        foreach (var member in plan.Linked)
            member.Set(to, CopyValue(member.Get(from), copies));
    }

    private static object? CopyValue(object? value, IReadOnlyDictionary<EngineObject, EngineObject> copies)
    {
        switch (value)
        {
            case null or Array { Length: 0 }:
                return value;
            case EngineObject reference:
                // What lies outside the copied subtree has no entry, so the copy refers to the
                // same object as its source.
                return copies.TryGetValue(reference, out var copy) ? copy : reference;
            case IStoredData data:
                // Not entered in the map: settings held by two members become two objects.
                var made = MakeObject(data.GetType());
                Copy(data, made, copies);
                return made;
            case Array array:
                var twin = Array.CreateInstance(array.GetType().GetElementType()!, array.Length);
                for (var i = 0; i < array.Length; i++)
                    twin.SetValue(CopyValue(array.GetValue(i), copies), i);
                return twin;
            // Only List<> itself is rebuilt; classes derived from it, and other collections, are
            // shared by the default case.
            case IList list when value.GetType() is { IsGenericType: true } type && type.GetGenericTypeDefinition() == typeof(List<>):
                var items = (IList)Activator.CreateInstance(type, list.Count)!;
                foreach (var item in list)
                    items.Add(CopyValue(item, copies));
                return items;
            default:
                return value;
        }
    }

    private static Plan PlanOf(Type type) => Plans.GetOrAdd(type, static type =>
    {
        var members = new List<MemberInfo>();
        // From the class upwards, each level put in front, so members of base classes are copied
        // first.
        for (var level = type; level is not null && level != typeof(object); level = level.BaseType)
        {
            // Not its methods: .NET would keep much of each.
            members.InsertRange(0, level.GetFields(Declared).Concat<MemberInfo>(level.GetProperties(Declared))
                .Where(member => member.IsDefined(typeof(StoredAttribute), false) && !IsOverride(member))
                .OrderBy(member => member.MetadataToken));
        }
        // Same order as members, so one index serves both below.
        var access = members.ConvertAll(MemberAccess.Of);
        return new(
            members.Select((member, i) => new StoredMember(member.Name, TypeOf(member), access[i].Get, access[i].Set)).ToArray(),
            access.Where((_, i) => IsPlain(TypeOf(members[i]))).ToArray(),
            access.Where((_, i) => !IsPlain(TypeOf(members[i]))).ToArray());
    });

    /// <summary>
    /// A private constructor will do, but it must take no parameters.
    /// </summary>
    private static object MakeObject(Type type) => Activator.CreateInstance(type, nonPublic: true)!;

    /// <summary>
    /// The base declaration is already listed and reaches the override through virtual calls;
    /// listing both would copy the value twice.
    /// </summary>
    private static bool IsOverride(MemberInfo member) =>
        member is PropertyInfo { GetMethod: { } getter } && getter.GetBaseDefinition().DeclaringType != getter.DeclaringType;

    private static Type TypeOf(MemberInfo member) => member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;

    // Values, texts and callbacks-free objects whose copy is the same thing; all else may lead into the subtree.
    private static bool IsPlain(Type type) => type.IsValueType || type == typeof(string);
}
