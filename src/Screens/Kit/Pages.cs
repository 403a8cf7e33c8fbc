using System.Numerics;
using Velmora.Engine;

namespace Velmora.Screens.Kit;

/// <summary>
/// The pages behind tabs, one of them shown. Going forwards, the old one grows and fades while the new one comes up from nothing;
/// backwards it is the other way round.
/// </summary>
public sealed class Pages : Behaviour
{
    private const float ChangeTime = 0.3f;

    [Stored] private int shown;
    private Tween? changing;
    private Node? leaving;

    public int Shown
    {
        get => shown;
        set
        {
            if (shown == value)
                return;
            var (before, isForwards) = (PageAt(shown), value > shown);
            shown = value;
            Change(before, isForwards);
        }
    }

    protected override void OnAdding()
    {
        base.OnAdding();
        Node.GetOrAdd<Clip>();
        Node.GetOrAdd<LayoutElement>().FlexibleHeight = 1;
    }

    protected override void OnEnabled()
    {
        for (var i = 0; i < Node.Children.Count; i++)
            Node.Children[i].SetActive(i == shown);
    }

    protected override void OnDisabled() => changing?.Complete();

    private Node? PageAt(int number) => number >= 0 && number < Node.Children.Count ? Node.Children[number] : null;

    private void Change(Node? before, bool isForwards)
    {
        changing?.Complete();
        var now = PageAt(shown);
        if (!IsRunning || before is null || now is null)
        {
            before?.SetActive(false);
            now?.SetActive(IsRunning || now.ActiveSelf);
            return;
        }

        leaving = before;
        now.SetActive(true);
        changing = Tween.Run(ChangeTime, share =>
        {
            Show(before, isForwards ? 1 + share : 1 - share, 1 - share);
            Show(now, isForwards ? share : 2 - share, share);
        }).With(Ease.OutQuad).For(this).Then(() =>
        {
            leaving!.SetActive(false);
            Show(leaving, 1, 1);
        });
    }

    private static void Show(Node page, float size, float alpha)
    {
        page.Scale = new Vector3(size, size, 1);
        page.GetOrAdd<OpacityGroup>().Alpha = alpha;
    }
}
