namespace Velmora.Engine;

/// <summary>What lies below the node is seen, and hit, only inside its box.</summary>
public sealed class Clip : Behaviour
{
    /// <summary>Of the corners; half the size makes a disk.</summary>
    [Stored]
    public float Radius
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Screen.Redraw();
        }
    }

    internal override void OnAdding() => Node.GetOrAdd<Box>();

    protected internal override void OnEnabled() => Node.Get<Box>()?.ForgetReach();

    protected internal override void OnDisabled() => Node.Get<Box>()?.ForgetReach();
}
