using Velmora.Engine;

namespace RADadedudev.PointerExtension;

/// <summary>Lets bindings know whether the node is under the pointer, and whether it was clicked last.</summary>
public sealed class PointerDatabindingDataProvider : ViewModel, IPointerClick
{
    private int selectedFrame = -1;

    [ObservableValue] public bool isHovered { get; set => Set(ref field, value); }

    [ObservableValue] public bool isSelected { get; set => Set(ref field, value); }

    /// <summary>A release elsewhere takes the selection away.</summary>
    [Stored] public bool watchForSelectedState { get; set; }

    [Stored] public bool selectWillToggle { get; set; }

    [Stored] public bool initialStateIsSelected { get; set; }

    public void ToggleSelected() => isSelected = !isSelected;

    public void OnPointerClick(PointerEvent pointer)
    {
        isSelected = !selectWillToggle || !isSelected;
        selectedFrame = Clock.FrameCount;
    }

    protected override void OnStarted()
    {
        isSelected = initialStateIsSelected;
        Enabled = watchForSelectedState;
    }

    protected override void OnFrame()
    {
        if (selectedFrame != Clock.FrameCount && InputState.Touches.Any(static touch => touch.Ended))
            isSelected = false;
    }
}
