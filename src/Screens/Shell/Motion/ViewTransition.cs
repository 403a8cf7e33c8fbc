namespace DODezade.UIComponents;

/// <summary>Leads from one view to another. It is made for one change and used once.</summary>
public abstract class ViewTransition
{
    public event Action? TransitionStart;

    /// <summary>Nothing can be seen now: time to change the view.</summary>
    public event Action? ViewChange;

    public event Action? TransitionEnd;

    public abstract void BeginTransition(bool scaled);

    protected void TellStart() => TransitionStart?.Invoke();

    protected void TellChange() => ViewChange?.Invoke();

    protected void TellEnd() => TransitionEnd?.Invoke();
}
