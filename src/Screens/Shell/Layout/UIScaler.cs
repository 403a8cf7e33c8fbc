using System.Numerics;

namespace DODezade.Utilities;

/// <summary>A line across the screen; what lies above it is large. The last one that was made counts.</summary>
public sealed class UIScalingHorizontalLine : Behaviour
{
    private static UIScalingHorizontalLine? instance;

    /// <summary>0 without a line.</summary>
    public static float Height => IsMissing(instance) ? 0 : instance.height;

    public float height { get; private set; }

    protected override void OnCreated() => instance = this;

    protected override void OnFrame() => height = Node.WorldPosition.Y;
}

/// <summary>One size above the line, another below it.</summary>
public sealed class UIScaler : Behaviour
{
    [Stored] public Vector2 biggerScale { get; set; }

    [Stored] public Vector2 lowerScale { get; set; }

    protected override void OnFrame() => Sibling<Box>().Resize(Node.WorldPosition.Y > UIScalingHorizontalLine.Height ? biggerScale : lowerScale);
}
