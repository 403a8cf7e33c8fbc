/*
 * On creation, destroys the listed components that are not already missing, then empties the list
 * so that no references to them stay.
 */
using Velmora.Engine;

namespace RADadedudev;

/// <summary>Destroys components when it wakes.</summary>
public sealed class RemoveComponentsOnStartup : Behaviour
{
    [Stored] public Component[] componentsToRemove { get; set; } = [];

    protected override void OnCreated()
    {
        foreach (var component in componentsToRemove.Where(static component => !IsMissing(component)))
            component.DestroyNow();
        componentsToRemove = [];
    }
}
