using System.Collections;
using System.Globalization;
using Velmora.Engine;
using Velmora.Framework;

namespace RADadedudev;

public sealed partial class BindableObject
{
    /// <summary>
    /// The current value; none while an object on the way is missing. An enumeration value reads as its number.
    /// With <paramref name="ignoreListIndex"/> the path of an element gives the whole list or map.
    /// </summary>
    public object? GetValue(bool ignoreListIndex = false)
    {
        if (IsConstant)
            return parentObject;

        // A getter that is only being read must not ask for notifications after the frame.
        var wasMuted = VXObservable.dontRegisterAfterFrameCallbacks;
        VXObservable.dontRegisterAfterFrameCallbacks = true;
        try
        {
            parentChanged = false;
            FillObjects();
            return lastFetchedValue = IsGone(parentObject) ? null : Read(parentObject!, ignoreListIndex);
        }
        finally
        {
            VXObservable.dontRegisterAfterFrameCallbacks = wasMuted;
        }
    }

    /// <summary>Finds the objects of all steps anew, from the top down.</summary>
    public void FillObjects()
    {
        if (parentBindableObject is not { } above)
            return;

        above.FillObjects();
        var found = IsGone(above.parentObject) ? null : above.memberInfo!.GetValue(above.parentObject!);
        if (ReferenceEquals(found, parentObject) || (found is ValueType && found.Equals(parentObject)))
            return;

        parentChanged = parentObject is not null;
        parentObject = found;
    }

    /// <summary>Writes into the member, or into the element of the list or map, that this step reads.</summary>
    public void SetValue(object? newVal)
    {
        if (TakesIndex)
        {
            SetElement(newVal);
            return;
        }

        FillObjects();
        if (!IsGone(parentObject))
            memberInfo?.SetValue(parentObject!, newVal);
    }

    private static bool IsGone(object? owner) => owner is null or EngineObject { IsDestroyed: true };

    private object? Read(object owner, bool ignoreListIndex)
    {
        if (memberInfo is null)
            return methodInfo!.Name;

        var value = memberInfo.GetValue(owner);
        return modifier switch
        {
            ModifierType.EnumName => value?.ToString(),
            ModifierType.ListCount => value switch { null => 0, ICollection collection => collection.Count, _ => value },
            ModifierType.ListElement or ModifierType.DictElement when !ignoreListIndex => ReadElement(value),
            _ => value is Enum number && memberInfo.memberType != typeof(object) ? Convert.ToInt32(number, CultureInfo.InvariantCulture) : value,
        };
    }

    private object? ReadElement(object? collection)
    {
        if (collection is null || nextBindableObject?.GetValue() is not { } place)
            return null;
        if (collection is IDictionary map)
            return map[ToKey(place, map)];
        if (ToIndex(place) is not { } index || index < 0)
            return null;
        return collection is not IList list ? collection : index < list.Count ? list[index] : null;
    }

    private void SetElement(object? newVal)
    {
        if (nextBindableObject?.GetValue() is not { } place || ToIndex(place) is not { } index)
            return;

        switch (GetValue(ignoreListIndex: true))
        {
            case IDictionary map when map[index] is { } current:
                map[index] = Convert.ChangeType(newVal, current.GetType(), CultureInfo.InvariantCulture);
                break;
            case IList list when index >= 0 && index < list.Count:
                var type = ElementTypes.Of(list.GetType());
                list[index] = newVal is null || type.IsInstanceOfType(newVal)
                    ? newVal
                    : Convert.ChangeType(newVal is "" && MemberInfoWrapper.IsNumericType(type) ? 0 : newVal, type, CultureInfo.InvariantCulture);
                break;
        }
    }

    private static int? ToIndex(object place) => place switch
    {
        int number => number,
        string text => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : null,
        _ => 0,
    };

    private static object ToKey(object place, IDictionary map)
    {
        var type = ElementTypes.KeyOf(map.GetType());
        if (type.IsInstanceOfType(place))
            return place;
        if (type.IsEnum)
            return Enum.ToObject(type, place is string text ? int.Parse(text, CultureInfo.InvariantCulture) : place);
        return Convert.ChangeType(place, type, CultureInfo.InvariantCulture);
    }
}
