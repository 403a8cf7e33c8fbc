/*
 * Gives fields and properties one way to be read and written, with values passed as object. The
 * constructor settles the type and the observable mark; how to reach the value is decided at the
 * first read or write and then kept. Properties of classes go through typed delegates, everything
 * else through reflection. SetValue converts before it writes, so the accessor expects a value of
 * the member's type or null. A wrapper holds no target object, so one serves all instances of its
 * class.
 */
using System.Reflection;

namespace RADadedudev;

/// <summary>Reads and writes one field or property of a class by name.</summary>
public sealed partial class MemberInfoWrapper
{
    private Accessor? accessor;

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
    }

    public MemberInfo info { get; }

    public string name => info.Name;

    public Type memberType { get; }

    public bool isObservable { get; }

    /// <summary>The member can hold a collection that tells of its changes.</summary>
    internal bool MayHoldCollection => !memberType.IsValueType && memberType != typeof(string);

    /// <summary>
    /// A setter of any visibility counts, as the accessor binds non-public ones too.
    /// </summary>
    public bool CanWrite => info is FieldInfo { IsInitOnly: false } or PropertyInfo { CanWrite: true };

    public object? GetValue(object context) => Access.Get(context);

    /// <summary>Writes a value after converting it to the member's type.</summary>
    public void SetValue(object context, object? newValue) => Access.Set(context, TypeConvert(newValue, memberType));

    /// <summary>Made when it is first needed: of most members nobody asks for the value.</summary>
    private Accessor Access => accessor ??= Accessor.For(info, memberType);

    public override string ToString() => $"{GetFriendlyTypeName(info.DeclaringType!)}.{name}";

    private abstract class Accessor
    {
        public abstract object? Get(object context);

        public abstract void Set(object context, object? value);

        public static Accessor For(MemberInfo info, Type type)
        {
            // These cannot use the typed delegates: a struct's methods take their owner by
            // reference, by-ref-like types cannot be type arguments here, and an indexer needs
            // further arguments. Fields have no methods to bind.
            if (info is not PropertyInfo property || info.DeclaringType!.IsValueType || type.IsByRefLike || property.GetIndexParameters().Length > 0)
                return new ReflectingAccessor(info);
            // For a constructor that takes something, .NET would compile a method of its own each time.
            var accessor = (PropertyAccessor)Activator.CreateInstance(typeof(PropertyAccessor<,>).MakeGenericType(info.DeclaringType, type))!;
            accessor.Take(property);
            return accessor;
        }
    }

    private abstract class PropertyAccessor : Accessor
    {
        /// <summary>
        /// To be called once, right after creation; until then both reading and writing are
        /// refused.
        /// </summary>
        public abstract void Take(PropertyInfo property);
    }

    /// <summary>Some thirty times as fast as reflection, and ready without compiling anything.</summary>
    private sealed class PropertyAccessor<TOwner, TValue> : PropertyAccessor
    {
        private string name = "";
        private Func<TOwner, TValue>? get;
        private Action<TOwner, TValue>? set;

        public override void Take(PropertyInfo property)
        {
            name = property.Name;
            // The delegate is not bound to an object but takes it as its first argument, so it
            // works for each instance, and an override in a derived class is still the one that
            // runs. Without a getter it stays null.
            get = property.GetMethod?.CreateDelegate<Func<TOwner, TValue>>();
            set = property.SetMethod?.CreateDelegate<Action<TOwner, TValue>>();
        }

        public override object? Get(object context) => get is null ? throw Refuse("read") : get((TOwner)context);

        /// <summary>
        /// Null becomes the default, so an int property gets 0. Unboxing needs the exact type: a
        /// boxed long would throw for an int, which is why SetValue converts first.
        /// </summary>
        public override void Set(object context, object? value)
        {
            if (set is null)
                throw Refuse("written");
            set((TOwner)context, value is null ? default! : (TValue)value);
        }

        private InvalidOperationException Refuse(string how) => new($"{typeof(TOwner).Name}.{name} cannot be {how}.");
    }

    private sealed class ReflectingAccessor(MemberInfo info) : Accessor
    {
        /// <summary>
        /// Without this flag reflection would wrap what a getter throws in a
        /// TargetInvocationException; callers see the same exception as from the delegates.
        /// </summary>
        public override object? Get(object context) =>
            info is FieldInfo field ? field.GetValue(context) : ((PropertyInfo)info).GetValue(context, BindingFlags.DoNotWrapExceptions, null, null, null);

        /// <summary>
        /// With a boxed struct as context the write lands in that box, not in the variable it was
        /// boxed from.
        /// </summary>
        public override void Set(object context, object? value)
        {
            if (info is FieldInfo field)
                field.SetValue(context, value);
            else
                ((PropertyInfo)info).SetValue(context, value, BindingFlags.DoNotWrapExceptions, null, null, null);
        }
    }
}
