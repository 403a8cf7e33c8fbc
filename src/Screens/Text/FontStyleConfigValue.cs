namespace DODezade.RADadedudevExtensions;

/// <summary>Hands a text style on to what is bound to it.</summary>
public sealed class FontStyleConfigValue : ViewModel
{
    [ObservableValue] public FontStyleCfg? fontStyle { get; set => Set(ref field, value); }
}
