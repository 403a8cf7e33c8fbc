using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using Velmora.Engine;
using Velmora.Framework;

namespace RADadedudev;

/// <summary>The property that a binding writes, or one axis of it: "Type/property" or "Type/property/y".</summary>
public sealed class BoundProperty
{
    public enum Modifier
    {
        None = 0,
        VectorX = 1,
        VectorY = 2,
        VectorZ = 3,
    }

    private static readonly ConcurrentDictionary<string, string[]> Notations = new();

    private BoundProperty(string name, Component component, MemberInfoWrapper property, Modifier modifier)
    {
        this.name = name;
        selectedComponent = component;
        selectedProperty = property;
        this.modifier = modifier;
    }

    public string name { get; }

    public Component selectedComponent { get; }

    public MemberInfoWrapper selectedProperty { get; }

    public Modifier modifier { get; }

    public bool IsFlag => modifier == Modifier.None && selectedProperty.memberType == typeof(bool);

    public bool IsText => modifier == Modifier.None && selectedProperty.memberType == typeof(string);

    /// <summary>Finds the component by its short type name on the node; none, with a line in the log, when there is no such property.</summary>
    public static BoundProperty? Find(Node node, Component? preset, string notation, Databinding? asker)
    {
        var parts = Notations.GetOrAdd(notation, static notation => notation.Split('/'));
        if (parts.Length < 2)
            return null;
        var component = !EngineObject.IsMissing(preset) && preset.Node == node ? preset : node.Get(parts[0]);
        if (component is null)
            return null;
        if (ComponentMembers.FindWritable(component.GetType(), parts[1]) is { } property)
            return new(notation, component, property, parts.Length < 3 ? Modifier.None : Axis(parts[2]));

        var exists = CacheService.GetObjectPropertyInfo(component.GetType()).ContainsKey(parts[1]);
        Log.Info($"The property {parts[1]} of {parts[0]} {(exists ? "is not writeable" : "can't be found")}!", asker);
        return null;
    }

    /// <summary>The property's value; of an axis that number alone.</summary>
    public object? GetCurrentValue()
    {
        var value = selectedProperty.GetValue(selectedComponent);
        return modifier == Modifier.None ? value : value switch
        {
            Vector2 vector => modifier == Modifier.VectorX ? vector.X : vector.Y,
            Vector3 vector => vector[(int)modifier - 1],
            _ => null,
        };
    }

    /// <summary>Writes a value that already fits; of an axis a number, while the other axes stay.</summary>
    public void Write(object? value)
    {
        if (modifier == Modifier.None)
        {
            selectedProperty.SetValue(selectedComponent, value);
            return;
        }

        var number = Convert.ToSingle(value, CultureInfo.InvariantCulture);
        switch (selectedProperty.GetValue(selectedComponent))
        {
            case Vector2 vector:
                vector[(int)modifier - 1] = number;
                selectedProperty.SetValue(selectedComponent, vector);
                break;
            case Vector3 vector:
                vector[(int)modifier - 1] = number;
                selectedProperty.SetValue(selectedComponent, vector);
                break;
        }
    }

    /// <summary>
    /// Makes a value fit the property. Numbers, texts, flags and dates become each other in their invariant form, one number
    /// fills all axes of a vector, and a constant text is read as view files mean it.
    /// </summary>
    public object Fit(object value, bool isConstant)
    {
        var type = Nullable.GetUnderlyingType(selectedProperty.memberType) ?? selectedProperty.memberType;
        if (modifier != Modifier.None || type.IsInstanceOfType(value))
            return value;
        if (isConstant && value is string text && TextValues.CanRead(type))
            return TextValues.Read(text, type);
        if (type == typeof(Vector3))
        {
            return new Vector3(value switch
            {
                string number => float.Parse(number, CultureInfo.InvariantCulture),
                float or double => Convert.ToSingle(value, CultureInfo.InvariantCulture),
                _ => 1,
            });
        }

        return type.IsEnum
            ? Enum.ToObject(type, Convert.ToInt32(value, CultureInfo.InvariantCulture))
            : Convert.ChangeType(value, type, CultureInfo.InvariantCulture);
    }

    private static Modifier Axis(string name) => name switch
    {
        "x" => Modifier.VectorX,
        "y" => Modifier.VectorY,
        "z" => Modifier.VectorZ,
        _ => throw new ArgumentException($"\"{name}\" is no axis: x, y or z."),
    };
}
