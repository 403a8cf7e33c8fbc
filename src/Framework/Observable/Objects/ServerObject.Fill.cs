using System.Collections;

namespace RADadedudev;

// Filling an object from a record, member by member. Generated classes bring a copy of their own.
public partial class ServerObject
{
    /// <summary>
    /// Takes over every member that the record and this object both have. Observers of the whole object are told once at the end,
    /// unless the fill is to be silent.
    /// </summary>
    public virtual void FillWithDTO(object? dtObj, bool beSilent = false)
    {
        if (dtObj is null || ShouldDiscard(dtObj))
            return;

        notifyWholeObjectObservers = false;
        try
        {
            var members = CacheService.GetObjectInfo(GetType());
            foreach (var (name, source) in CacheService.GetObjectInfo(dtObj.GetType()))
            {
                if (members.TryGetValue(name, out var member))
                    FillMember(name, member, source.GetValue(dtObj), beSilent);
            }
        }
        finally
        {
            notifyWholeObjectObservers = true;
        }

        isFilled = true;
        objectInfos.lastFilledTime = GameHelper.GetTimestamp();
        AfterServerDataCallback();
        if (!beSilent)
            NotifyObservers(onlyPropertyChanged: false);
    }

    /// <summary>For data that a class knows to be of no use.</summary>
    protected virtual bool ShouldDiscard(object dtObj) => false;

    /// <summary>Classes may replace both by something quicker.</summary>
    protected virtual void CallSetter(MemberInfoWrapper property, object? newValue) => property.SetValue(this, newValue);

    protected virtual object? CallGetter(MemberInfoWrapper property) => property.GetValue(this);

    /// <summary>Gives another object the values of all properties that both have with the same type.</summary>
    public void CopyCommonPropertiesOverTo(ServerObject otherObject)
    {
        var members = CacheService.GetObjectInfo(GetType());
        foreach (var (name, target) in CacheService.GetObjectInfo(otherObject.GetType()))
        {
            if (members.TryGetValue(name, out var member) && member.memberType == target.memberType && target.CanWrite)
                target.SetValue(otherObject, member.GetValue(this));
        }
    }

    private void FillMember(string name, MemberInfoWrapper member, object? value, bool beSilent)
    {
        var current = CallGetter(member);
        if (value is not null and not ServerObject && typeof(ServerObject).IsAssignableFrom(member.memberType))
        {
            var held = (ServerObject?)current ?? ObjectFor(member.memberType, value);
            held.FillWithDTO(value, beSilent);
            value = held;
        }

        var converted = MemberInfoWrapper.TypeConvert(value, member.memberType, current);
        if (member.CanWrite)
            CallSetter(member, converted);

        // To its property, a list that was changed in place is still the same.
        if (converted is ICollection && ReferenceEquals(converted, current))
            NotifyObservers(name);
    }

    // What can be fetched by itself exists once: the record's id leads to the object that others know.
    private static ServerObject ObjectFor(Type type, object record)
    {
        var made = (ServerObject)Activator.CreateInstance(type)!;
        if (made is not IFetchableServerObject fetchable)
            return made;

        made.FillWithDTO(record, beSilent: true);
        return fetchable.GetServerId() is { Length: > 0 } id ? CacheService.Get(type.Name, id, fetchIfMissing: false) ?? made : made;
    }
}
