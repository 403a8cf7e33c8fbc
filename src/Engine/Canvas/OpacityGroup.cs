namespace Velmora.Engine;

/// <summary>Fades a node with all below it, and decides whether the pointer gets there.</summary>
public sealed class OpacityGroup : Behaviour
{
    /// <summary>0 to 1.</summary>
    [Stored]
    public float Alpha
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (IsRunning)
                Change();
        }
    } = 1;

    /// <summary>What is in it answers the pointer and the keys.</summary>
    [Stored] public bool Interactable { get; set; } = true;

    /// <summary>The pointer doesn't reach what lies behind it.</summary>
    [Stored] public bool BlocksHits { get; set; } = true;

    protected internal override void OnAdding() => Node.GetOrAdd<Box>();

    protected internal override void OnEnabled() => Change();

    protected internal override void OnDisabled() => Change();

    private void Change()
    {
        if (Node.Get<Box>() is { } box)
            Damage.Add(box);
    }
}
