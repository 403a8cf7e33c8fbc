using DODezade.Utilities;
using Velmora.Screens.Texts;

namespace Velmora.Screens.Social.Alliances;

/// <summary>Something about the alliance in a text of its members. That text stays while its window is closed, so whatever comes back with it is asked for anew.</summary>
public abstract class AllianceWidget<T> : VDMViewModel, ILinkTarget<T>
{
    private Action? askAgain;

    public void Setup(T thing)
    {
        Ask(thing);
        askAgain = () => Ask(thing);
    }

    protected abstract void Ask(T thing);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        askAgain?.Invoke();
    }
}
