using System.Reflection;

namespace Velmora.Contract;

/// <summary>One member of a record: how it is called, how it travels, and its value in a given record.</summary>
internal sealed class CommandMember(MemberInfo member, CommandMemberAttribute said)
{
    private readonly Type type = member is PropertyInfo property ? property.PropertyType : ((FieldInfo)member).FieldType;

    public string Name => member.Name;

    public string Wire => said.Name;

    public int Place => said.Place;

    public bool IsRequired => said.Required;

    public bool IsSecret => said.Secret;

    public Type Type => type;

    public bool IsEnum { get; } = Underlying(member).IsEnum;

    public object? Get(object record) => member is PropertyInfo property ? property.GetValue(record) : ((FieldInfo)member).GetValue(record);

    public void Set(object record, object? value)
    {
        if (member is PropertyInfo property)
            property.SetValue(record, value);
        else
            ((FieldInfo)member).SetValue(record, value);
    }

    /// <summary>Zero, false or nothing. A value that can be missing and is there counts, even when it is 0.</summary>
    public bool IsDefault(object? value) =>
        value is null || (type.IsValueType && Nullable.GetUnderlyingType(type) is null && value.Equals(Activator.CreateInstance(type)));

    private static Type Underlying(MemberInfo member)
    {
        var type = member is PropertyInfo property ? property.PropertyType : ((FieldInfo)member).FieldType;
        return Nullable.GetUnderlyingType(type) ?? type;
    }
}
