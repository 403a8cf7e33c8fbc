using System.Reflection;

namespace RADadedudev;

/// <summary>Reads and writes one field or property of a class by name.</summary>
public sealed partial class MemberInfoWrapper
{
    private readonly Accessor accessor;

    public MemberInfoWrapper(MemberInfo info)
    {
        this.info = info;
        memberType = info switch
        {
            PropertyInfo property => property.PropertyType,
            FieldInfo field => field.FieldType,
            _ => throw new ArgumentException($"{info.DeclaringType?.Name}.{info.Name} is neither a field nor a property.", nameof(info)),
        };
        isObservable = info.IsDefined(typeof(ObservableValueAttribute), inherit: true);
        accessor = Accessor.For(info, memberType);
    }

    public MemberInfo info { get; }

    public string name => info.Name;

    public Type memberType { get; }

    public bool isObservable { get; }

    /// <summary>The member can hold a collection that tells of its changes.</summary>
    internal bool MayHoldCollection => !memberType.IsValueType && memberType != typeof(string);

    public bool CanWrite => info is FieldInfo { IsInitOnly: false } or PropertyInfo { CanWrite: true };

    public object? GetValue(object context) => accessor.Get(context);

    /// <summary>Writes a value after converting it to the member's type.</summary>
    public void SetValue(object context, object? newValue) => accessor.Set(context, TypeConvert(newValue, memberType));

    public override string ToString() => $"{GetFriendlyTypeName(info.DeclaringType!)}.{name}";

    private abstract class Accessor
    {
        public abstract object? Get(object context);

        public abstract void Set(object context, object? value);

        public static Accessor For(MemberInfo info, Type type) =>
            info is PropertyInfo property && !info.DeclaringType!.IsValueType && !type.IsByRefLike && property.GetIndexParameters().Length == 0
                ? (Accessor)Activator.CreateInstance(typeof(PropertyAccessor<,>).MakeGenericType(info.DeclaringType, type), property)!
                : new ReflectingAccessor(info);
    }

    /// <summary>Some thirty times as fast as reflection, and ready without compiling anything.</summary>
    private sealed class PropertyAccessor<TOwner, TValue>(PropertyInfo property) : Accessor
    {
        private readonly Func<TOwner, TValue>? get = property.GetMethod?.CreateDelegate<Func<TOwner, TValue>>();
        private readonly Action<TOwner, TValue>? set = property.SetMethod?.CreateDelegate<Action<TOwner, TValue>>();

        public override object? Get(object context) => get is null ? throw Refuse("read") : get((TOwner)context);

        public override void Set(object context, object? value)
        {
            if (set is null)
                throw Refuse("written");
            set((TOwner)context, value is null ? default! : (TValue)value);
        }

        private InvalidOperationException Refuse(string how) => new($"{typeof(TOwner).Name}.{property.Name} cannot be {how}.");
    }

    private sealed class ReflectingAccessor(MemberInfo info) : Accessor
    {
        public override object? Get(object context) =>
            info is FieldInfo field ? field.GetValue(context) : ((PropertyInfo)info).GetValue(context, BindingFlags.DoNotWrapExceptions, null, null, null);

        public override void Set(object context, object? value)
        {
            if (info is FieldInfo field)
                field.SetValue(context, value);
            else
                ((PropertyInfo)info).SetValue(context, value, BindingFlags.DoNotWrapExceptions, null, null, null);
        }
    }
}
