using System.Collections;
using DODezade.UIComponents.Windows;
using RADadedudev.GraphQL;
using Velmora.Game.Backend;

namespace DODezade.UIComponents.Popups.Search;

/// <summary>Finds something on the server by what the player types, and hands the choice to whoever opened the popup.</summary>
public abstract class GenericSearchPopupController<T> : DetailWindowController where T : ServerObject
{
    private const float TypingPause = 0.5f;
    private const float FirstPauseInTrouble = 5;

    private Action<T>? callback;
    private Predicate<T>? preSelectionCallback;
    private bool hideAfterCallback;
    // Dropped with each change of the text and each use of the popup.
    private readonly LastOnly searches = new();

    [ObservableValue]
    public string searchInput
    {
        get;
        set
        {
            if (Set(ref field, value))
                SearchInputChanged();
        }
    } = "";

    [ObservableValue] public ObservableList<T> matchingObjects { get; } = [];

    [ObservableValue] public T? selectedObject { get; protected set => Set(ref field, value); }

    /// <summary>The last search found nothing.</summary>
    [ObservableValue] public bool hasError { get; private set => Set(ref field, value); }

    /// <summary>The player has begun to type, but there is nothing to search for yet.</summary>
    [ObservableValue] public bool isTooShort { get; private set => Set(ref field, value); }

    [ObservableValue] public string textKeySuffix { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public string additionalEmptyResultInfoKeySuffix { get; private set => Set(ref field, value); } = "";

    [ObservableValue] public int requiredCharsForSearchObservable => requiredCharsForSearch;

    /// <summary>Shown, but not to be chosen; 0 for none.</summary>
    [ObservableValue] public int disabledObjectId { get; private set => Set(ref field, value); }

    /// <summary>Why it can't be: the key of a text.</summary>
    [ObservableValue] public string disabledObjectReason { get; private set => Set(ref field, value); } = "";

    protected abstract string searchType { get; }

    protected virtual int requiredCharsForSearch => 3;

    protected Predicate<T>? Filter { get; private set; }

    public virtual void Setup(
        Action<T>? whenChosen, string searchTypeSuffix = "", bool hideAfterwards = true, Predicate<T>? filter = null, string? additionalEmptyResultInfo = null)
    {
        (callback, preSelectionCallback, hideAfterCallback, Filter) = (whenChosen, null, hideAfterwards, filter);
        searchInput = "";
        SearchInputChanged();
        selectedObject = null;
        textKeySuffix = searchType + searchTypeSuffix;
        additionalEmptyResultInfoKeySuffix = additionalEmptyResultInfo is null ? "" : textKeySuffix + additionalEmptyResultInfo;
        (disabledObjectId, disabledObjectReason) = (0, "");
    }

    /// <summary>After <see cref="Setup"/>.</summary>
    /// <param name="mayBeChosen">Refuses a choice, and may say why. It is also asked about the only thing found.</param>
    /// <param name="reason">What a tap on the disabled one says: the key of a text.</param>
    public void SetupDisabledObjects(Predicate<T>? mayBeChosen, int disabledObject, string reason = "") =>
        (preSelectionCallback, disabledObjectId, disabledObjectReason) = (mayBeChosen, disabledObject, reason);

    [UICallable]
    public virtual void SelectObject(T thing)
    {
        if (preSelectionCallback?.Invoke(thing) != false)
            selectedObject = thing;
    }

    [UICallable]
    public void ConfirmSelection()
    {
        if (selectedObject is not null)
            DoConfirmSelection(hideAfterCallback);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        textKeySuffix = searchType;
    }

    protected abstract Promise<List<T>> DoBackendSearch(string text);

    protected virtual void DoConfirmSelection(bool hide)
    {
        callback?.Invoke(selectedObject!);
        if (hide)
            Hide();
    }

    private void SearchInputChanged()
    {
        StopRoutines();
        searches.Drop();
        (hasError, selectedObject) = (false, null);
        isTooShort = searchInput.Length > 0 && searchInput.Length < requiredCharsForSearch;
        if (searchInput.Length >= requiredCharsForSearch)
            StartRoutine(SearchSoon());
        else
            matchingObjects.Clear();
    }

    private IEnumerator SearchSoon()
    {
        yield return Wait.Seconds(TypingPause);
        var question = searches.Begin();
        // A server in trouble is asked again, until the player types something else.
        for (var pause = FirstPauseInTrouble; ; pause *= 2)
        {
            var search = DoBackendSearch(searchInput);
            search.Then(result =>
            {
                if (question.IsLast)
                    OnBackendSearchResult(result);
            }).Done();
            while (search.IsPending)
                yield return null;
            if (search.Error is not GraphQLException { IsAnswer: false })
                yield break;
            yield return Wait.Seconds(pause);
        }
    }

    private void OnBackendSearchResult(List<T> result)
    {
        selectedObject = null;
        matchingObjects.SyncWith(result, thing => Filter?.Invoke(thing) != false);
        hasError = matchingObjects.Count == 0;
        // Nothing is left to choose, so Enter takes it.
        if (matchingObjects is [var only] && preSelectionCallback?.Invoke(only) != false)
            selectedObject = only;
    }
}
