namespace DODezade.UIComponents.ListDragAndDrop;

/// <summary>Whether a list is being put in order, and who hears of the new place of a row.</summary>
public class ListDragAndDropController : ViewModel
{
    [ObservableValue] public bool inSortingMode { get; private set => Set(ref field, value); }

    [ObservableValue] public bool isCurrentlySorting { get; private set => Set(ref field, value); }

    [ObservableValue] public int? currentlySortingGroupId { get; private set => Set(ref field, value); }

    /// <summary>Takes the id of the row and its new place, counted from 0.</summary>
    public Action<int, int>? OnElementDropped { get; set; }

    public void Init() => (inSortingMode, isCurrentlySorting, currentlySortingGroupId) = (false, false, null);

    [UICallable]
    public void SetSortingModeActive(int value) => inSortingMode = value > 0;

    public void ElementSelected(int groupId) => (isCurrentlySorting, inSortingMode, currentlySortingGroupId) = (true, true, groupId);

    public void DropElement(int id, int newSortingIndex)
    {
        Init();
        OnElementDropped?.Invoke(id, newSortingIndex);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Init();
    }
}
