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
            if (IsRunning)
                Damage.Add(Sibling<Box>());
        }
    }

    protected internal override void OnAdding() => Node.GetOrAdd<Box>();

    protected internal override void OnEnabled() => Change();

    protected internal override void OnDisabled() => Change();

    private void Change()
    {
        if (Node.Get<Box>() is not { } box)
            return;
        box.ForgetReach();
        Damage.Add(box);
    }
}
