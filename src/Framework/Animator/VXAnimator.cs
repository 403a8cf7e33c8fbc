/*
 * Picks the state that the flags call for and writes its property values into the components of
 * the same node. Setting a flag passes it down to the child animators and then chooses again; a
 * newly chosen state records its start time and starting values and is written once right away.
 * After that OnFrame writes it again on each frame until its curve is over, and may then lead on
 * to the next state. OnCreated has to run first, since it finds the properties that all later
 * writes use.
 */
using System.Globalization;
using Velmora.Engine;

namespace RADadedudev.Animator;

/// <summary>
/// Moves properties of the components beside it between named states. Which state is shown follows from a few flags: the last one
/// that agrees with all of them. Children take the flags of their parent over.
/// </summary>
public sealed class VXAnimator : Behaviour
{
    private const int On = 1;
    private const int Off = -1;

    /// <summary>
    /// Filled by the children themselves in their OnCreated and emptied in their OnDestroyed.
    /// </summary>
    private readonly List<VXAnimator> childAnimatorObjects = [];
    private double animationStart;
    private int nextState = -1;

    [Stored] public AnimatorStates states { get; set; } = [];

    [Stored] public VXAnimator? parentAnimatorObject { get; set; }

    /// <summary>As many flags as there are names choose the state.</summary>
    [Stored] public string[] flagName { get; set; } = ["Expanded", "Hover"];

    [Stored] public int[] flagStatesDefaults { get; set; } = NoFlags();

    public int[] flagStates { get; private set; } = NoFlags();

    /// <summary>The one that is shown or on its way; -1 before the first.</summary>
    public int currentState { get; private set; } = -1;

    public bool animationInProgress { get; private set; }

    /// <summary>Shows what the flags call for.</summary>
    public void ChangeState(bool instant = false)
    {
        // A product of -1 means that trigger and flag are opposed: trigger 1 with flag -1 rules
        // the state out, while trigger 0 gives 0 and fits either way. Later states win, so general
        // ones belong first.
        var chosen = states.FindLastIndex(state => flagName.Select((_, flag) => state.flagTriggers[flag] * flagStates[flag]).All(static match => match != -1));
        if (chosen < 0)
            return;
        // A state already under way is not started again. One that was ended instantly before it
        // could lead on is resumed with its old start time.
        if (chosen != currentState)
            ChangeState(chosen, instant);
        else if (states[chosen].continueToNext && !animationInProgress)
            animationInProgress = true;
    }

    /// <summary>By name or number; "+1" and "-1" are the next state and the one before.</summary>
    public void ChangeState(string stateName)
    {
        ArgumentNullException.ThrowIfNull(stateName);
        // Both directions wrap around: of three states, "+1" from 2 gives (1 + 2) % 3 = 0, and
        // "-1" from 0 gives (0 + 3 - 1) % 3 = 2. An unknown name changes nothing.
        if (stateName.StartsWith('+'))
            ChangeState((int.Parse(stateName[1..], CultureInfo.InvariantCulture) + currentState) % states.Count);
        else if (stateName.StartsWith('-'))
            ChangeState((currentState + states.Count - int.Parse(stateName[1..], CultureInfo.InvariantCulture)) % states.Count);
        else if (states.FindIndex(state => state.name == stateName || states.IndexOf(state).ToString(CultureInfo.InvariantCulture) == stateName) is >= 0 and var found)
            ChangeState(found);
    }

    public void ChangeState(int stateNr, bool instant = false)
    {
        animationStart = Clock.RealTime;
        currentState = nextState = stateNr;
        animationInProgress = stateNr >= 0 && stateNr < states.Count;
        if (!animationInProgress)
            return;
        // Read from the components now, so a change that interrupts another goes on from the value
        // reached so far.
        if (states[stateNr].isAnimated && !instant)
        {
            foreach (var change in Known(states[stateNr]))
                change.referenceObj = new() { value = change.Property!.GetValue(change.Component!) };
        }

        DoAnimation(instant || !Node.Active);
    }

    public void SetFlagTo(int flagNr, int newValue)
    {
        flagStates[flagNr] = newValue;
        // Children that have since been given another parent are passed over.
        foreach (var child in childAnimatorObjects.Where(child => !IsMissing(child) && child.parentAnimatorObject == this))
            child.SetFlagTo(flagNr, newValue);
        ChangeState();
    }

    public void SetFlagToggle(int flagNr) => SetFlagTo(flagNr, flagStates[flagNr] == Off ? On : Off);

    public void SetFlagTrue(int flagNr) => SetFlagTo(flagNr, On);

    public void SetFlagFalse(int flagNr) => SetFlagTo(flagNr, Off);

    protected override void OnCreated()
    {
        // Copies of a node share what was read from the view, but each moves its own components.
        states = new(states.Select(static state => new AnimatorState
        {
            name = state.name,
            isAnimated = state.isAnimated,
            continueToNext = state.continueToNext,
            curve = state.curve,
            flagTriggers = state.flagTriggers,
            changes = [.. state.changes.Select(static change => new PropertyChange
            {
                componentName = change.componentName, keyName = change.keyName, obj = change.obj, hasOwnCurve = change.hasOwnCurve, curve = change.curve, Text = change.Text,
            })],
        }));
        // Must follow the copying, because each change keeps the component it found.
        foreach (var change in states.SelectMany(static state => state.changes))
            change.Resolve(Node);
        flagStates = [.. flagStatesDefaults];
        if (parentAnimatorObject is { } parent)
        {
            if (!parent.childAnimatorObjects.Contains(this))
                parent.childAnimatorObjects.Add(this);
            // With a parent, its flags replace the defaults set above.
            flagStates = [.. parent.flagStates];
        }

        ChangeState();
    }

    protected override void OnEnabled() => ChangeState();

    /// <summary>
    /// Ends even a looping state, and doesn't lead on to the next.
    /// </summary>
    protected override void OnDisabled() => DoAnimation(instant: true);

    protected override void OnFrame() => DoAnimation(instant: false);

    protected override void OnDestroyed() => parentAnimatorObject?.childAnimatorObjects.Remove(this);

    private static int[] NoFlags() => [.. Enumerable.Repeat(Off, AnimatorState.MostFlags)];

    private static IEnumerable<PropertyChange> Known(AnimatorState state) => state.changes.Where(static change => change.Property is not null);

    private void DoAnimation(bool instant)
    {
        if (!animationInProgress)
            return;
        var state = states[nextState];
        var (elapsed, isOver) = ((float)(Clock.RealTime - animationStart), true);
        // Curves that loop or return are never over by themselves. The state's curve decides this,
        // even for changes with a curve of their own.
        if (state.isAnimated && !instant)
            isOver = elapsed >= state.curve.End && state.curve.After == Velmora.Framework.CurveEnd.Stays;
        foreach (var change in Known(state))
            Write(change, state, instant, elapsed);
        if (!isOver)
            return;
        // Cleared before leading on, because ChangeState sets it again for the next state; after
        // the last comes the first.
        animationInProgress = false;
        currentState = nextState;
        if (state.continueToNext && !instant)
            ChangeState((nextState + 1) % states.Count);
    }

    private static void Write(PropertyChange change, AnimatorState state, bool instant, float elapsed)
    {
        var curve = change.hasOwnCurve ? change.curve : state.curve;
        var value = state.isAnimated ? change.Lerp(curve.Evaluate(instant ? curve.End : elapsed)) : change.obj?.value;
        try
        {
            change.Property!.SetValue(change.Component!, value);
        }
        catch (Exception exception) when (exception is InvalidCastException or FormatException or ArgumentException)
        {
            Log.Error($"Could not insert into {change.obj?.valueFullTypeName} : {value}", change.Component);
        }
    }
}
