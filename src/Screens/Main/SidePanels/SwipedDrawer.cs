using DODezade.UIComponents;
using Velmora.Screens.Kit;

namespace Velmora.Screens.Main;

/// <summary>Shows a side panel as far as <see cref="SwipeablePanel"/> says, and nothing of it while it is closed.</summary>
public sealed class SwipedDrawer : Behaviour
{
    private const double CloseTime = 0.3;

    private SwipeablePanel panel = null!;
    private Drawer? drawer;

    /// <summary>Everything that is there only while the panel is to be seen.</summary>
    [Stored] public Node? Content { get; set; }

    protected override void OnCreated()
    {
        panel = Sibling<SwipeablePanel>();
        panel.PanelExpandedStatusChanged += Settle;
        panel.ObserveProperty(nameof(panel.currentValue), Follow);
        Content!.SetActive(false);
    }

    private void Follow()
    {
        if (panel.GetSwipeStatus != SwipeablePanel.SwipeStatus.Swiping)
            return;
        Show();
        drawer!.Share = panel.currentValue;
    }

    private void Settle(bool isExpanded)
    {
        if (isExpanded)
            Show();
        drawer?.IsOpen = isExpanded;
        if (!isExpanded)
            RepeatedCallHelper.CallDelayed(Hide, CloseTime, Node);
    }

    private void Show()
    {
        Content!.SetActive(true);
        if (drawer is not null)
            return;
        drawer = Content.GetInChildren<Drawer>().First();
        drawer.IsOpenChanged += isOpen => panel.SetExpandedStatus(isOpen);
    }

    private void Hide()
    {
        if (!panel.isExpanded && panel.GetSwipeStatus != SwipeablePanel.SwipeStatus.Swiping)
            Content!.SetActive(false);
    }
}
