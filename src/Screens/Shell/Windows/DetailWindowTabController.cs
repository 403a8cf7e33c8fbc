namespace DODezade.UIComponents.Windows;

/// <summary>The base of every page of a window with tabs.</summary>
public class DetailWindowTabController : ViewModelWithPolling
{
    public DetailWindowController? parentWindowController { get; set; }

    /// <summary>The page may show its data.</summary>
    [ObservableValue] public bool backendFinished { get; private set => Set(ref field, value); }

    /// <summary>Wait for the questions that are under way before <see cref="backendFinished"/> is set.</summary>
    [Stored] public bool waitForBackendFinished { get; set; }

    public virtual void BackendFinished() => backendFinished = true;

    /// <summary>Each time the window shows the page, also when it was there already.</summary>
    public virtual void OnOpen(int tabNumber)
    {
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ScrollView.ShowBeginning(Node);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (waitForBackendFinished && StageServiceProvider.Instance?.GetService<ISharedUIService>()?.WaitForBackendScreenController is { } overlay)
            overlay.CallbackOnFinished(BackendFinished);
        else
            BackendFinished();
    }
}
