using System.Numerics;
using DODezade.Interfaces;
using DODezade.MainUI.SwipeableMenus;
using Velmora.Framework;

namespace DODezade.MainUI;

/// <summary>Shows short messages below each other, the newest on top; what doesn't fit waits for its turn.</summary>
public sealed class ToastMessageController : Component, IToastMessageController
{
    private const string SampleView = "toast-message";

    /// <summary>Above and below the box of movements.</summary>
    private const float Gap = 16;

    /// <summary>In seconds.</summary>
    private const float ReadingTimePerLetter = 0.06f;
    private const float LongestReadingTime = 6;

    private readonly List<ToastMessageAnimator> animatorsPool = [];
    private readonly Queue<ToastMessage> messagesQueue = [];
    private int visibleMessagesCount;
    private Vector2 place;

    private sealed record ToastMessage(string Message, ToastMessageType MessageType);

    /// <summary>Seconds from which the length of the fading follows.</summary>
    [Stored] public float totalTime { get; set; } = 3;

    [Stored] public float initialPhase { get; set; } = 0.13f;

    [Stored] public float pauseAfterInitialPhase { get; set; } = 0.04f;

    [Stored] public float secondPhase { get; set; } = 0.2f;

    [Stored] public float staticTime { get; set; } = 1.2f;

    [Stored] public int maxMessages { get; set; } = 5;

    public int QueueCurrentSize() => messagesQueue.Count;

    public void ShowMessage(string messageText, ToastMessageType messageType)
    {
        ArgumentNullException.ThrowIfNull(messageText);
        messagesQueue.Enqueue(new(messageText, messageType));
        if (visibleMessagesCount < maxMessages)
            ShowNext();
    }

    protected override void OnCreated()
    {
        if (StageServiceProvider.Instance is not { } registry)
            throw new InvalidOperationException("Stage service provider has to be initialised!");
        registry.GetService<ISharedUIService>()!.ToastMessageController = this;
        place = Node.Get<Box>()!.Offset;
        // One message tells that views can't be read any more.
        ViewLibrary.Get(SampleView);
    }

    private void ShowNext()
    {
        if (!messagesQueue.TryDequeue(out var message))
            return;
        KeepBelowMovements();
        var animator = TakeAnimator();
        visibleMessagesCount++;
        // A sentence stays until it could be read; a word or two takes no longer than ever.
        var longer = MathF.Max(0, MathF.Min(message.Message.Length * ReadingTimePerLetter, LongestReadingTime) - staticTime);
        animator.PlayAnimation(message.Message, message.MessageType, initialPhase, secondPhase, pauseAfterInitialPhase, staticTime + longer, totalTime + longer, () =>
        {
            ShowNext();
            visibleMessagesCount--;
            animatorsPool.Add(animator);
        });
    }

    /// <summary>The box of movements tells when an attack arrives: no message covers that, nor the stocks above it.</summary>
    private void KeepBelowMovements()
    {
        var covered = 0f;
        if (ViewModel.GetInstanceOf<MainUIStateController>() is { openWindowFullyOverlaysUi: false })
        {
            covered = (ViewModel.GetInstanceOf<TopMenuController>(onlyActive: true)?.barHeight ?? 0) + Gap;
            if (ViewModel.GetInstanceOf<TroopsMovementMainUI>(onlyActive: true) is { } movements)
                covered += movements.Node.Get<Box>()!.Rect.Height + Gap;
        }

        Node.Get<Box>()!.Offset = place with { Y = MathF.Min(place.Y, -covered) };
    }

    private ToastMessageAnimator TakeAnimator()
    {
        if (animatorsPool.Count == 0)
            return ViewLibrary.Make(SampleView, Node).Get<ToastMessageAnimator>()!;
        var animator = animatorsPool[0];
        animatorsPool.RemoveAt(0);
        return animator;
    }
}
