using System.Globalization;
using System.Numerics;
using Velmora.Engine;
using Velmora.Framework;

namespace RADadedudev;

/// <summary>
/// Writes its first value into a property of a component beside it. A flag gets the answer of the conditions instead. Numbers
/// may move to their new value over time, and what the player enters may go back the same way.
/// A constant in the first slot may carry a condition in the next ones and, last, what to write while that fails.
/// </summary>
public partial class ComponentPropertyBinding : DatabindingWithLogic
{
    private Action? doInterpolation;
    private Interpolation? interpolation;
    private bool isVeryFirstInterpolation = true;
    private bool initializedInterpolationLoop;
    private bool retriedOnce;
    private bool preventSetterRecursion;

    /// <summary>"Type/property", with "/x", "/y" or "/z" for one axis.</summary>
    [Stored] public string selectedComponentValue { get; set; } = "";

    /// <summary>The component itself where several of its type stand on the node.</summary>
    [Stored] public Component? selectedComponent { get; set; }

    [Stored] public bool interpolateOverTime { get; set; }

    [Stored] public AnimationCurve curve { get; set; } = AnimationCurve.Linear;

    /// <summary>Seconds; 0 leaves the time to the curve.</summary>
    [Stored] public float duration { get; set; }

    /// <summary>Decimals of every value on the way.</summary>
    [Stored] public int roundDigits { get; set; } = 9;

    /// <summary>The number on its way, where <see cref="interpolateOverTime"/> is set.</summary>
    public Interpolation Way => interpolation ??= new() { Curve = curve, Duration = duration, RoundDigits = roundDigits };

    /// <summary>The resolved target.</summary>
    protected BoundProperty? binding { get; private set; }

    public override void Init(bool forceInit = false)
    {
        if (IsDestroyed || (isInitialized && !forceInit && binding is not null))
            return;
        binding = FindTarget();
        ListenToPlayer();
        base.Init(forceInit);
    }

    protected virtual BoundProperty? FindTarget() => BoundProperty.Find(Node, selectedComponent, selectedComponentValue, this);

    protected override void UpdateTarget()
    {
        if (preventSetterRecursion || GetNextBoundObject(0) is not { } first || !HasTarget(first))
            return;

        var value = first.GetValue();
        if (binding!.IsFlag)
        {
            binding.Write(EvaluateLogics());
            return;
        }

        if (value is null)
        {
            // A number that was on its way must not write over it.
            StopInterpolationLoop();
            if (binding.IsText)
                SetTargetToValue(null);
            return;
        }

        if (first.IsConstant && boundObjects.Count > 1 && !ConstantHolds())
        {
            // The step that was handed out last is what the condition needed; behind it stands the alternative.
            first = GetNextBoundObject();
            value = first?.GetValue();
            if (value is null)
                return;
        }

        if (interpolateOverTime)
            MoveTo(value);
        else
            SetTargetToValue(value, first!.IsConstant);
    }

    protected override void OnDestroyed()
    {
        StopListening();
        StopInterpolationLoop();
        base.OnDestroyed();
    }

    /// <summary>Converts a value to the property's type and writes it; what cannot be converted leaves the property as it is.</summary>
    protected void SetTargetToValue(object? value, bool isConstant = false)
    {
        object? fitting;
        try
        {
            fitting = value is null ? "" : binding!.Fit(value, isConstant);
        }
        catch (Exception exception) when (exception is FormatException or InvalidCastException or OverflowException)
        {
            Log.Error($"{GetBoundObject(1)?.identifier} {exception.Message}", this);
            return;
        }

        binding!.Write(fitting);
    }

    /// <summary>The component may have come later than the binding, so one silent try is free.</summary>
    protected bool HasTarget(BindableObject first)
    {
        if (binding is not null)
            return true;
        if (Node.IsDestroyed)
            return false;
        if (!retriedOnce)
        {
            retriedOnce = true;
            selectedComponent = null;
            binding = FindTarget();
            ListenToPlayer();
        }

        if (binding is null)
            Log.Error($"Component not found :( {selectedComponentValue} on {GameHelper.GetAbsoluteName(this)}. Filling with {first.identifier}", Node);
        return binding is not null;
    }

    private bool ConstantHolds()
    {
        var value = GetNextBoundObject()?.GetValue();
        var compareTo = DatabindingHelper.OperationRequiresParameter(operation2) ? GetNextBoundObject()?.GetValue() : null;
        return DatabindingHelper.CompareValues(value, operation2, compareTo);
    }

    private void MoveTo(object? value)
    {
        var destination = Convert.ToDouble(value, CultureInfo.InvariantCulture);
        if (isVeryFirstInterpolation && !Way.IsActive)
        {
            isVeryFirstInterpolation = false;
            SetTargetToValue(value);
        }
        else if (Way.Begin(Way.IsActive ? Way.Step() : CurrentNumber(), destination))
            StartInterpolationLoop();
        else
            SetTargetToValue(destination);
    }

    private double CurrentNumber() => Way.IsPaused ? Way.CurrentValue : binding!.GetCurrentValue() switch
    {
        null or "" => 0,
        Vector2 vector => vector.X,
        Vector3 vector => vector.X,
        var value => Convert.ToDouble(value, CultureInfo.InvariantCulture),
    };

    private void StartInterpolationLoop()
    {
        if (initializedInterpolationLoop || GameHelper.instance is not { } scheduler)
            return;
        initializedInterpolationLoop = true;
        scheduler.OnNewFrame += doInterpolation ??= DoInterpolation;
    }

    private void StopInterpolationLoop()
    {
        if (initializedInterpolationLoop && GameHelper.instance is { } scheduler)
            scheduler.OnNewFrame -= doInterpolation!;
        initializedInterpolationLoop = false;
    }

    private void DoInterpolation()
    {
        SetTargetToValue(Way.Step());
        if (!Way.IsActive)
            StopInterpolationLoop();
    }
}
