using System.Collections;
using System.Numerics;
using System.Reflection;
using Velmora.Engine;
using Velmora.Framework;

namespace RADadedudev.PointerExtension;

// Calling the method.
public sealed partial class PointerDatabinding
{
    /// <summary>Whoever taps on and on, by a method that is meant for each press, notices so late that nothing is left.</summary>
    private const double SecondsAfterLast = 0.8;

    private static (MethodInfo? Method, double Time, Vector2 Place)? lastCommand;

    private bool isWaiting;

    static PointerDatabinding() => ProcessState.OnReset(static () =>
    {
        lastCommand = null;
        globalClickCallback = globalEnterCallback = globalExitCallback = null;
        lastPointerEventData = null;
    });

    /// <summary>Told of every click that called a method.</summary>
    public static Action<Node>? globalClickCallback { get; set; }

    /// <summary>The pointer of the last call; none when a control or a key made it.</summary>
    public static PointerEvent? lastPointerEventData { get; private set; }

    // Who clicks twice out of habit means one command. Its answer may have come in between, and something else lie there now.
    private bool IsSecondOfDoubleClick => lastCommand is var (method, time, place)
        && (!IsForEachPress(method) ? Interaction.IsSecondClick(time, place) : method != Method && Interaction.IsSecondClick(time, place, SecondsAfterLast));

    private MethodInfo? Method
    {
        get
        {
            if (boundObjects.Count == 0)
                Init(false);
            return GetNextBoundObject(0)?.methodInfo;
        }
    }

    /// <summary>For keys of their own, such as Escape: whoever presses one after a click means it.</summary>
    public static void ForgetClick() => lastCommand = null;

    public void CallMethod(PointerEvent? pointer)
    {
        if (isDisabled || isWaiting)
            return;
        switch (targetType)
        {
            case BindingTarget.PointerClick when IsSecondOfDoubleClick:
                if (lastCommand is { } command && IsForEachPress(command.Method))
                    lastCommand = command with { Time = Clock.GameTime };
                return;
            case BindingTarget.PointerClick when Node.Get<IClickable>() is { Interactable: false }
                || Node.Get<ToggledButton>() is { isDisabled: true, allowClicksWhileDisabled: false }:
                return;
            case BindingTarget.PointerEnter when delayMilliseconds != 0:
                StartRoutine(CallAfterDelay(pointer));
                return;
            case BindingTarget.LongPress when pointer is not null:
                longPress?.StartLongPress(pointer, this);
                return;
        }

        CallMethodWithoutDelay(pointer);
        if (targetType == BindingTarget.PointerClick && globalClickCallback is not null)
            Guard.Run(globalClickCallback, Node);
    }

    private static bool IsForEachPress(MethodInfo? method) => method?.GetCustomAttribute<UICallableAttribute>() is { IsForEachPress: true };

    private IEnumerator CallAfterDelay(PointerEvent? pointer)
    {
        yield return Wait.Seconds((delayMilliseconds < 0 ? EnterDelay : delayMilliseconds) / 1000);
        if (isPointerOver)
            CallMethodWithoutDelay(pointer);
    }

    private void CallAfterLongPressSuccess(PointerEvent pointer)
    {
        MouseInfo.instance.ConsumeClick();
        CallMethodWithoutDelay(pointer);
        CallCallbacks(BindingTarget.InternalLongPress, null);
    }

    private void CallMethodWithoutDelay(PointerEvent? pointer)
    {
        lastPointerEventData = pointer;
        if (boundObjects.Count == 0)
            Init(false);
        var result = BoundMethod.Call(this, pointer);
        if (IsForEachPress(Method))
            Interaction.ForgetClick();
        if (result is not IPromise { IsPending: true } promise)
            return;
        lastCommand = (Method, Clock.GameTime, Interaction.PressedPlace);
        LockUntil(promise, lastCommand.Value);
    }

    // A second tap must not send the same command again.
    private void LockUntil(IPromise promise, (MethodInfo? Method, double Time, Vector2 Place) command)
    {
        isWaiting = true;
        if (control is not null)
            control.IsBusy = true;
        promise.WhenSettled(() =>
        {
            isWaiting = false;
            // The answer may have changed what stands there, and whoever taps again just now hasn't read it.
            lastCommand = command with { Time = Clock.GameTime };
            // The call may have led to another scene.
            if (control is not null && !IsDestroyed)
                control.IsBusy = false;
        });
        // Waiting here does not look after a failure; that goes on to the one place that shows errors.
        (promise as PromiseCore)?.Done();
    }
}

/// <summary>The method in a binding's first slot, with what stands in the others.</summary>
internal static class BoundMethod
{
    /// <summary>Returns what the method returned. A failure is logged with the place of the binding.</summary>
    public static object? Call(DatabindingSelectableObjectsBase binding, PointerEvent? pointer = null)
    {
        if (binding.GetNextBoundObject(0) is not { methodInfo: { } method } step)
            return null;
        try
        {
            step.FillObjects();
            if (step.parentObject is null)
                return null;
            var parameters = method.GetParameters();
            var arguments = parameters.Length == 0 ? null : Array.ConvertAll(parameters, parameter => Argument(binding, parameter, pointer));
            return method.Invoke(step.parentObject, BindingFlags.DoNotWrapExceptions, null, arguments, null);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, $"Tried to execute {step.identifier} but failed. {binding}");
            return null;
        }
    }

    private static object? Argument(DatabindingSelectableObjectsBase binding, ParameterInfo parameter, PointerEvent? pointer)
    {
        var type = parameter.ParameterType;
        if (type == typeof(PointerEvent))
            return pointer;
        if (binding.GetNextBoundObject() is not { } step)
            return parameter.HasDefaultValue ? parameter.DefaultValue : null;
        return step.GetValue() switch
        {
            null => null,
            var value when type.IsInstanceOfType(value) => value,
            var value when type == typeof(string) => Convert.ToString(value, System.Globalization.CultureInfo.InvariantCulture),
            string text when TextValues.CanRead(type) => TextValues.Read(text, type),
            var value => MemberInfoWrapper.TypeConvert(value, type),
        };
    }
}
