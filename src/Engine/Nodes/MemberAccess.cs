using System.Reflection;

namespace Velmora.Engine;

/// <summary>
/// Reads and writes one member of any object of a class. Properties are called through typed delegates:
/// as fast as compiled expressions, without the tenth of a second that compiling the first ones takes.
/// </summary>
internal abstract class MemberAccess
{
    public static MemberAccess Of(MemberInfo member)
    {
        if (member is FieldInfo field)
            return new OfField(field);
        var property = (PropertyInfo)member;
        var type = typeof(OfProperty<,>).MakeGenericType(property.DeclaringType!, property.PropertyType);
        return (MemberAccess)Activator.CreateInstance(type, property)!;
    }

    public abstract object? Get(object owner);

    public abstract void Set(object owner, object? value);

    public abstract void Copy(object from, object to);

    private sealed class OfProperty<TOwner, TValue>(PropertyInfo property) : MemberAccess where TOwner : class
    {
        private readonly Func<TOwner, TValue> get = property.GetMethod!.CreateDelegate<Func<TOwner, TValue>>();
        private readonly Action<TOwner, TValue> set = property.SetMethod!.CreateDelegate<Action<TOwner, TValue>>();

        public override object? Get(object owner) => get((TOwner)owner);

        public override void Set(object owner, object? value) => set((TOwner)owner, (TValue)value!);

        public override void Copy(object from, object to) => set((TOwner)to, get((TOwner)from));
    }

    private sealed class OfField(FieldInfo field) : MemberAccess
    {
        public override object? Get(object owner) => field.GetValue(owner);

        public override void Set(object owner, object? value) => field.SetValue(owner, value);

        public override void Copy(object from, object to) => field.SetValue(to, field.GetValue(from));
    }
}
