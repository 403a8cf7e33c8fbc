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
        // For a constructor that takes something, .NET would compile a method of its own each time.
        var access = (OfProperty)Activator.CreateInstance(type)!;
        access.Take(property);
        return access;
    }

    public abstract object? Get(object owner);

    public abstract void Set(object owner, object? value);

    public abstract void Copy(object from, object to);

    private abstract class OfProperty : MemberAccess
    {
        public abstract void Take(PropertyInfo property);
    }

    private sealed class OfProperty<TOwner, TValue> : OfProperty where TOwner : class
    {
        private Func<TOwner, TValue> get = null!;
        private Action<TOwner, TValue> set = null!;

        public override void Take(PropertyInfo property)
        {
            get = property.GetMethod!.CreateDelegate<Func<TOwner, TValue>>();
            set = property.SetMethod!.CreateDelegate<Action<TOwner, TValue>>();
        }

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
