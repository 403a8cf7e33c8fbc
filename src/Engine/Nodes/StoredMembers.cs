using System.Collections;
using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Reflection;

namespace Velmora.Engine;

/// <summary>One stored field or property of a class of components.</summary>
public sealed record StoredMember(string Name, Type Type, Func<object, object?> Get, Action<object, object?> Set);

/// <summary>The stored members of each class, found once.</summary>
public static class StoredMembers
{
    private const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<Type, Plan> Plans = new();

    private sealed record Plan(IReadOnlyList<StoredMember> Members, Action<object, object> CopyPlain, StoredMember[] Linked, Func<object> Make);

    /// <summary>Base classes first, in the order in which they are written.</summary>
    public static IReadOnlyList<StoredMember> Of(Type type) => PlanOf(type).Members;

    public static StoredMember? Find(Type type, string name) =>
        PlanOf(type).Members.FirstOrDefault(member => string.Equals(member.Name, name, StringComparison.OrdinalIgnoreCase));

    internal static Component Make(Type type) => (Component)PlanOf(type).Make();

    internal static void Copy(object from, object to, IReadOnlyDictionary<EngineObject, EngineObject> copies)
    {
        var plan = PlanOf(from.GetType());
        plan.CopyPlain(from, to);
        foreach (var member in plan.Linked)
            member.Set(to, CopyValue(member.Get(from), copies));
    }

    private static object? CopyValue(object? value, IReadOnlyDictionary<EngineObject, EngineObject> copies)
    {
        switch (value)
        {
            case null:
                return null;
            case EngineObject reference:
                return copies.TryGetValue(reference, out var copy) ? copy : reference;
            case IStoredData data:
                var made = PlanOf(data.GetType()).Make();
                Copy(data, made, copies);
                return made;
            case Array array:
                var twin = Array.CreateInstance(array.GetType().GetElementType()!, array.Length);
                for (var i = 0; i < array.Length; i++)
                    twin.SetValue(CopyValue(array.GetValue(i), copies), i);
                return twin;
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
        for (var level = type; level is not null && level != typeof(object); level = level.BaseType)
        {
            members.InsertRange(0, level.GetMembers(Declared)
                .Where(member => member.IsDefined(typeof(StoredAttribute), false) && !IsOverride(member))
                .OrderBy(member => member.MetadataToken));
        }
        var plain = members.Where(member => IsPlain(TypeOf(member))).ToArray();
        return new(
            members.ConvertAll(Access),
            CopyAll(type, plain),
            members.Except(plain).Select(Access).ToArray(),
            Expression.Lambda<Func<object>>(Expression.New(type)).Compile());
    });

    private static bool IsOverride(MemberInfo member) =>
        member is PropertyInfo { GetMethod: { } getter } && getter.GetBaseDefinition().DeclaringType != getter.DeclaringType;

    private static Type TypeOf(MemberInfo member) => member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;

    // Values, texts and callbacks-free objects whose copy is the same thing; all else may lead into the subtree.
    private static bool IsPlain(Type type) => type.IsValueType || type == typeof(string);

    private static StoredMember Access(MemberInfo member)
    {
        var target = Expression.Parameter(typeof(object));
        var value = Expression.Parameter(typeof(object));
        var access = Expression.MakeMemberAccess(Expression.Convert(target, member.DeclaringType!), member);
        return new(member.Name, TypeOf(member),
            Expression.Lambda<Func<object, object?>>(Expression.Convert(access, typeof(object)), target).Compile(),
            Expression.Lambda<Action<object, object?>>(Expression.Assign(access, Expression.Convert(value, TypeOf(member))), target, value).Compile());
    }

    private static Action<object, object> CopyAll(Type type, MemberInfo[] members)
    {
        var from = Expression.Parameter(typeof(object));
        var to = Expression.Parameter(typeof(object));
        var steps = members.Select(member => (Expression)Expression.Assign(
            Expression.MakeMemberAccess(Expression.Convert(to, member.DeclaringType!), member),
            Expression.MakeMemberAccess(Expression.Convert(from, member.DeclaringType!), member)));
        return Expression.Lambda<Action<object, object>>(Expression.Block(steps.Append(Expression.Empty())), from, to).Compile();
    }
}
