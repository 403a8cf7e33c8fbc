using System.Reflection;
using Velmora.Engine;
using Velmora.Framework;

namespace RADadedudev;

// The way back: what the player enters goes into the first value.
public partial class ComponentPropertyBinding
{
    private EventInfo? playerEvent;
    private Delegate? playerListener;
    private bool isWritingBack;

    /// <summary>The event of the target component that tells of what was entered; empty for one way only.</summary>
    [Stored] public string twoWayBinding { get; set; } = "";

    /// <summary>An emptied field shows the last value again, where the value is no text.</summary>
    [Stored] public bool resetToLastValueIfEmpty { get; set; }

    private void ListenToPlayer()
    {
        StopListening();
        if (twoWayBinding.Length == 0 || binding is null || ComponentMembers.FindEvent(binding.selectedComponent.GetType(), twoWayBinding) is not { } found)
            return;
        playerListener = found.EventHandlerType!.GenericTypeArguments[0] switch
        {
            var type when type == typeof(string) => (Action<string>)OnText,
            var type when type == typeof(float) => (Action<float>)(value => Choose(value)),
            var type when type == typeof(double) => (Action<double>)(value => Choose(value)),
            var type when type == typeof(int) => (Action<int>)(value => Choose(value)),
            var type when type == typeof(bool) => (Action<bool>)(value => Choose(value)),
            _ => null,
        };
        if (playerListener is null)
            return;
        playerEvent = found;
        found.AddEventHandler(binding.selectedComponent, playerListener);
    }

    private void StopListening()
    {
        if (playerListener is not null && !EngineObject.IsMissing(binding?.selectedComponent))
            playerEvent!.RemoveEventHandler(binding.selectedComponent, playerListener);
        playerListener = null;
    }

    /// <summary>The view model may take less than was chosen, and the control shows what counts.</summary>
    private void Choose(object value)
    {
        // The control tells of that, too. Where a setter doesn't keep what it was given, the two would go on for ever.
        if (isWritingBack)
            return;
        UpdateBoundVariable(value);
        isWritingBack = true;
        try
        {
            UpdateTarget();
        }
        finally
        {
            isWritingBack = false;
        }
    }

    // While somebody writes, the field stays as it is: InputFieldHelper puts it right afterwards.
    private void OnText(string text)
    {
        if (text.Length > 0 || GetBoundObject(1)?.memberInfo?.memberType == typeof(string))
            UpdateBoundVariable(text);
        else if (resetToLastValueIfEmpty && GetBoundObject(1)?.lastFetchedValue is { } last)
        {
            // Two changes, so that the field hears of it although the value stays.
            UpdateBoundVariable(0);
            UpdateBoundVariable(last);
        }
    }

    private void UpdateBoundVariable(object value)
    {
        if (GetNextBoundObject(0) is not { } first)
            return;
        preventSetterRecursion = true;
        try
        {
            first.SetValue(value);
        }
        finally
        {
            preventSetterRecursion = false;
        }
    }
}
