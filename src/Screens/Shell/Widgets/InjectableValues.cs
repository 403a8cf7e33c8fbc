namespace DODezade.UIComponents;

/// <summary>Hands one number on to what stands below it in a view.</summary>
public sealed class IntInjectableValue : InjectableViewModel
{
    [ObservableValue, InjectableValue] public int value { get; set { if (Set(ref field, value)) OnInjectedValueChanged(); } }
}

/// <inheritdoc cref="IntInjectableValue"/>
public sealed class LongInjectableValue : InjectableViewModel
{
    [ObservableValue, InjectableValue] public long value { get; set { if (Set(ref field, value)) OnInjectedValueChanged(); } }
}

/// <summary>Hands one text on, or two.</summary>
public sealed class StringInjectableValue : InjectableViewModel
{
    [ObservableValue, InjectableValue] public string? value { get; set { if (Set(ref field, value)) OnInjectedValueChanged(); } }

    [ObservableValue, InjectableValue(hasToBeSet = false)] public string? secondValue { get; set { if (Set(ref field, value)) OnInjectedValueChanged(); } }
}

/// <summary>Hands on why something is not possible.</summary>
public sealed class GeneralErrorInjectableValue : InjectableViewModel
{
    [ObservableValue, InjectableValue] public GeneralErrorType generalError { get; set { if (Set(ref field, value)) OnInjectedValueChanged(); } }
}

/// <summary>Hands on a member of the player's alliance.</summary>
public sealed class OwnAllianceMemberInjectableValue : InjectableViewModel
{
    [ObservableValue, InjectableValue] public OwnAllianceMember? allianceMember { get; set { if (Set(ref field, value)) OnInjectedValueChanged(); } }
}
