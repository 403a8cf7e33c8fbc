using System.Numerics;
using SkiaSharp;
using Velmora.Engine;
using Velmora.Framework;

namespace RADadedudev.Animator;

/// <summary>One property of a component beside the animator, and the value that it has in a state.</summary>
public sealed class PropertyChange
{
    public string componentName { get; init; } = "";

    public string keyName { get; init; } = "";

    public VXSerializable? obj { get; set; }

    public bool hasOwnCurve { get; init; }

    public AnimationCurve curve { get; init; } = AnimationCurve.Linear;

    public VXSerializable? oldObj { get; set; }

    /// <summary>What it was when the change began.</summary>
    public VXSerializable? referenceObj { get; set; }

    /// <summary>The value as a view file writes it. Its type is that of the property.</summary>
    internal string? Text { get; init; }

    internal MemberInfoWrapper? Property { get; private set; }

    internal Component? Component { get; private set; }

    public PropertyChange GetCopy(bool takeOldValue = false) => new() { componentName = componentName, keyName = keyName, obj = takeOldValue ? oldObj : obj };

    /// <summary>Between both values; only colours stop at the ends.</summary>
    public object? Lerp(float p)
    {
        var (from, to, end) = (referenceObj?.value, obj?.value, Math.Clamp(p, 0, 1));
        return obj?.valueType switch
        {
            "Int32" => from is int a ? a + (int)((int)to! - a) * p is var value ? (int)value : 0 : 0,
            "Float" => from is float a ? a + ((float)to! - a) * p : 0,
            "Double" => from is double a ? a + ((double)to! - a) * p : 0,
            "Vector2" => from is Vector2 a ? a + ((Vector2)to! - a) * p : Vector2.Zero,
            "Vector3" => from is Vector3 a ? ShortWay(a, (Vector3)to!) is var start ? start + ((Vector3)to! - start) * p : default : Vector3.Zero,
            "Vector4" => from is Vector4 a ? a + ((Vector4)to! - a) * p : Vector4.Zero,
            "Quaternion" => from is Quaternion a ? a + ((Quaternion)to! - a) * p : Quaternion.Identity,
            "Color" => from is SKColorF a && to is SKColorF b
                ? new SKColorF(Mix(a.Red, b.Red, end), Mix(a.Green, b.Green, end), Mix(a.Blue, b.Blue, end), Mix(a.Alpha, b.Alpha, end))
                : new SKColorF(0, 0, 0, 1),
            "Color32" => from is SKColor a && to is SKColor b
                ? new SKColor((byte)Mix(a.Red, b.Red, end), (byte)Mix(a.Green, b.Green, end), (byte)Mix(a.Blue, b.Blue, end), (byte)Mix(a.Alpha, b.Alpha, end))
                : to,
            _ => to,
        };
    }

    internal void Resolve(Node node)
    {
        Component = node.GetAll<Component>().LastOrDefault(component => component.GetType().Name == componentName);
        Property = Component is null ? null : CacheService.GetObjectPropertyInfo(Component.GetType()).GetValueOrDefault(keyName);
        if (Text is null || Property is null)
            return;
        obj = new() { value = TextValues.Read(Text, Property.memberType) };
        // Only under this name a number with a fraction is changed little by little.
        if (obj.valueType == "Single")
            obj.valueType = "Float";
    }

    private static float Mix(float from, float to, float share) => from + (to - from) * share;

    /// <summary>Turns by less than half a circle.</summary>
    private Vector3 ShortWay(Vector3 from, Vector3 to)
    {
        if (keyName != "localEulerAngles")
            return from;
        return new(Nearer(from.X, to.X), Nearer(from.Y, to.Y), Nearer(from.Z, to.Z));

        static float Nearer(float from, float to)
        {
            from += to - from > 180 ? 360 : 0;
            return from - (to - from < -180 ? 360 : 0);
        }
    }
}
