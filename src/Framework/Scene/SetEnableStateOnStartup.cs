using Velmora.Engine;

namespace RADadedudev;

/// <summary>Switches nodes on or off when it wakes: what is hidden while one works on a view, or only then to be seen.</summary>
public sealed class SetEnableStateOnStartup : Behaviour
{
    [Stored] public Node[] objectsToSet { get; set; } = [];

    [Stored] public bool activeStateAfterStartup { get; set; } = true;

    protected override void OnCreated()
    {
        foreach (var node in objectsToSet.Where(static node => !Node.IsMissing(node)))
            node.SetActive(activeStateAfterStartup);
    }
}
