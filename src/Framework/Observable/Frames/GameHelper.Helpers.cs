using System.Numerics;
using Velmora.Engine;

namespace RADadedudev;

// Small questions that many places ask.
public sealed partial class GameHelper
{
    /// <summary>A key that is down now, whoever gets it.</summary>
    public static bool IsKeyPressed(Key key) => InputState.IsHeld(key);

    public static Rect RectTransformToScreenSpace(Box box) => box.GetScreenSpaceRect();

    /// <summary>On the screen: lower left, upper left, upper right, lower right.</summary>
    public static Vector3[] Get2DCorners(Box box)
    {
        var rect = box.GetScreenSpaceRect();
        return [new(rect.X, rect.Y, 1), new(rect.X, rect.Top, 1), new(rect.Right, rect.Top, 1), new(rect.Right, rect.Y, 1)];
    }

    /// <summary>Where a component is, from at most so many nodes above it down to its own type: "/Panel/Label/Translate".</summary>
    public static string GetAbsoluteName(Component? component, int maxDepth = 4) =>
        component is null ? "?" : $"{GetAbsoluteName(component.Node, maxDepth)}/{component.GetType().Name}";

    public static string GetAbsoluteName(Node node, int maxDepth = 99)
    {
        ArgumentNullException.ThrowIfNull(node);
        return (maxDepth > 0 && node.Parent is { } parent ? GetAbsoluteName(parent, maxDepth - 1) : "") + "/" + node.Name;
    }

    public static bool HasBit(int number, int position) => HasBitmask(number, 1 << position);

    public static int SetBit(int number, int position) => SetBitmask(number, 1 << position);

    public static int UnsetBit(int number, int position) => UnsetBitmask(number, 1 << position);

    public static bool HasBitmask(int number, int mask) => (number & mask) != 0;

    public static int SetBitmask(int number, int mask) => number | mask;

    public static int UnsetBitmask(int number, int mask) => number & ~mask;
}
