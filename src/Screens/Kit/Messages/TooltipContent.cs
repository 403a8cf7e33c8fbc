namespace Velmora.Screens.Kit;

/// <summary>The view model of a view in a tooltip: what it is about.</summary>
public sealed class TooltipContent : ViewModel
{
    [ObservableValue] public object? tooltipParameterObject { get; private set => Set(ref field, value); }

    public void SetTooltipObject(object? newParam) => tooltipParameterObject = newParam;
}
