using Velmora.Engine;
using Velmora.Framework;

namespace RADadedudev;

/// <summary>
/// Passes values into a view model: slot k feeds its k-th property marked as injectable. So a row, a tooltip or a portrait gets
/// what it shows from the view model around it.
/// </summary>
public sealed class DatabindingReceiverFeeder : Databinding
{
    private static readonly Dictionary<Type, Injectable[]> cachedInjectableInfos = Findings.Table<Type, Injectable[]>();

    private IReadOnlyList<Injectable> injectableValues = [];

    /// <summary>A property that can be fed.</summary>
    public sealed record Injectable(MemberInfoWrapper info, InjectableValueAttribute definition)
    {
        public string name => info.name;
    }

    [Stored] public InjectableViewModel? receiver { get; set; }

    /// <summary>The injectable properties of a class in the order of the slots.</summary>
    public static IReadOnlyList<Injectable> InputsOf(Type type)
    {
        if (!cachedInjectableInfos.TryGetValue(type, out var inputs))
        {
            inputs = [.. from property in CacheService.GetObjectPropertyInfo(type).Values
                let definition = (InjectableValueAttribute?)Attribute.GetCustomAttribute(property.info, typeof(InjectableValueAttribute))
                where definition is not null
                select new Injectable(property, definition)];
            cachedInjectableInfos.Add(type, inputs);
        }

        return inputs;
    }

    public override void Init(bool forceInit = false)
    {
        if (EngineObject.IsMissing(receiver))
            return;
        injectableValues = InputsOf(receiver.GetType());
        base.Init(forceInit);
    }

    /// <summary>Writes a value straight into an input, counted from 0.</summary>
    public void InjectValue(object? value, int variableNumber)
    {
        if (injectableValues.Count == 0)
            Init(false);
        if (!EngineObject.IsMissing(receiver))
            injectableValues[variableNumber].info.SetValue(receiver, value);
    }

    protected override void UpdateTarget()
    {
        if (EngineObject.IsMissing(receiver))
            return;
        for (var i = 0; i < injectableValues.Count; i++)
        {
            if (GetNextBoundObject(i == 0 ? 0 : -1) is { } step)
                Feed(receiver, i, ValueOf(step, injectableValues[i].info.memberType));
        }
    }

    // An input that nobody gave a path for cannot fail.
    protected override bool BindingSuccessful() =>
        !HasPaths || injectableValues.Count == 0 || GetBoundObject(1) is not null || string.IsNullOrEmpty(FirstPath)
        || !injectableValues[0].definition.hasToBeSet;

    protected override bool IsSource(ViewModel model) => !ReferenceEquals(model, receiver) && base.IsSource(model);

    // A constant is written in a view file, where texts stand for values of all kinds.
    private static object? ValueOf(BindableObject step, Type type) =>
        step.GetValue() is var value && step.IsConstant && value is string text && TextValues.CanRead(type) ? TextValues.Read(text, type) : value;

    private void Feed(InjectableViewModel receiver, int index, object? value)
    {
        var input = injectableValues[index].info;
        var old = input.GetValue(receiver);
        if (ReferenceEquals(value, old) && !input.memberType.IsArray)
            return;
        if (old is ServerObject observed && !IsInOther(receiver, index, observed))
            receiver.StopObserving(observed);
        input.SetValue(receiver, value);
    }

    /// <summary>The row of the best of all is given the same object twice.</summary>
    private bool IsInOther(InjectableViewModel receiver, int index, ServerObject observed)
    {
        for (var i = 0; i < injectableValues.Count; i++)
        {
            if (i != index && ReferenceEquals(injectableValues[i].info.GetValue(receiver), observed))
                return true;
        }

        return false;
    }
}
