/*
 * On creation hands its node to the shared UI service, as the container of popups or of windows
 * depending on isForPopups; a later initializer of the same kind replaces the node set before.
 */
namespace DODezade.UIComponents.Windows;

/// <summary>Tells the windows that this node is where they are put.</summary>
public sealed class DetailWindowsContainerInitializer : Component
{
    [Stored] public bool isForPopups { get; set; }

    protected override void OnAdding() => Node.GetOrAdd<Box>();

    protected override void OnCreated()
    {
        if (StageServiceProvider.Instance is not { } registry)
            throw new InvalidOperationException("StageServiceProvider instance is null. Please configure the scene correctly.");
        var screen = registry.GetService<ISharedUIService>()!;
        if (isForPopups)
            screen.PopupWindowsContainer = Node;
        else
            screen.DetailWindowsContainer = Node;
    }
}
