namespace RADadedudev;

/// <summary>Marks a property that bindings and observers reach by name.</summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Field)]
public sealed class ObservableValueAttribute : Attribute;

/// <summary>Marks a property of a view model that its surroundings feed.</summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Field)]
public sealed class InjectableValueAttribute : Attribute
{
    /// <summary>A constant may stand in place of a bound value.</summary>
    public bool acceptsConstant { get; set; }

    /// <summary>The binding counts as failed while no value has arrived.</summary>
    public bool hasToBeSet { get; set; } = true;
}

/// <summary>Marks a method that a view may call by name.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class UICallableAttribute : Attribute
{
    /// <summary>Players press it again and again, each time for something else, and don't wait until they have read the answer.</summary>
    public bool IsForEachPress { get; set; }
}
