using System.Globalization;
using DODezade.UIComponents.Popups.Search;
using DODezade.Utilities;
using Velmora.Screens.Kit;

namespace DODezade.UIComponents.Windows.RallyPoint;

/// <summary>
/// Finds a village or an oasis: by its coordinates, by its name, or among the player's own. Whether it will do is up to those who
/// derive from this class or use it.
/// </summary>
public partial class GenericTargetSelection : VDMViewModel
{
    private (int X, int Y)? expected;
    private bool xInputDone;
    private bool yInputDone;
    private bool blockUpdates;

    [ObservableValue]
    public int x
    {
        get;
        set
        {
            Set(ref field, value);
            if (blockUpdates)
                return;
            xInputDone = true;
            xText = Write(xText, value);
            FindWhenComplete();
        }
    }

    [ObservableValue]
    public int y
    {
        get;
        set
        {
            Set(ref field, value);
            if (blockUpdates)
                return;
            yInputDone = true;
            yText = Write(yText, value);
            FindWhenComplete();
        }
    }

    /// <summary>As typed: an empty field or a lone minus is no place yet.</summary>
    [ObservableValue] public string xText { get; set { if (Set(ref field, value) && !blockUpdates && TypedNumber.Read(value) is { } number) x = number; } } = "";

    [ObservableValue] public string yText { get; set { if (Set(ref field, value) && !blockUpdates && TypedNumber.Read(value) is { } number) y = number; } } = "";

    [ObservableValue]
    public Village? targetVillage
    {
        get;
        set
        {
            if (Set(ref field, value))
            {
                relationToTarget = OwnPlayer.Get().GetRelationToPlayer(value?.player);
                pactWithTarget = relationToTarget == TargetRelation.Neutral ? (int)OwnPlayer.Get().GetPactWith(value?.player) : 0;
            }

            Measure();
        }
    }

    /// <summary>What the server, or whoever uses this, has against the place.</summary>
    [ObservableValue] public string? villageFetchServerError { get; set => Set(ref field, value); }

    /// <summary>In fields.</summary>
    [ObservableValue] public float distance { get; private set => Set(ref field, value); }

    [ObservableValue] public TargetRelation relationToTarget { get; private set => Set(ref field, value); }

    /// <summary>Who is neutral otherwise may have a truce with the player's alliance, or a war: its kind; 0 for none.</summary>
    [ObservableValue] public int pactWithTarget { get; private set => Set(ref field, value); }

    [ObservableValue] public bool enableConfirmButton { get; set => Set(ref field, value); }

    /// <summary>Both coordinates are known, typed or taken from a village.</summary>
    public bool HasPlace => xInputDone && yInputDone;

    /// <summary>Empty when they go there from the current village.</summary>
    [ObservableValue] public string homeName { get; private set => Set(ref field, value); } = "";

    /// <summary>Whose troops are to go there, if not those of the current village.</summary>
    public OwnVillage? Home
    {
        get;
        set
        {
            field = value;
            homeName = value?.nameDecoded ?? "";
            Measure();
        }
    }

    /// <summary>From where the distance counts.</summary>
    protected virtual (int X, int Y)? Start => (Home ?? OwnVillage.GetCurrent()) is { } home ? (home.x, home.y) : null;

    /// <summary>Cannot be chosen by name: where nobody needs to go, since he is there.</summary>
    protected int? disabledVillageId => clickOnDisabledVillageTranslationKey is null ? null : OwnPlayer.Get().currentVillageId;

    /// <summary>Why the current village can't be chosen; without it, it can.</summary>
    protected string? clickOnDisabledVillageTranslationKey { get; set; }

    public virtual void Setup(Village? target)
    {
        blockUpdates = true;
        (x, y) = (target?.x ?? 0, target?.y ?? 0);
        (xText, yText) = target is null ? ("", "") : (Write("", x), Write("", y));
        xInputDone = yInputDone = target is not null;
        (expected, villageFetchServerError, targetVillage) = (null, null, target);
        blockUpdates = false;
        if (target is not null)
            CenterOnVillage();
        DoAfterChangeChecks();
    }

    public virtual void DoAfterChangeChecks()
    {
    }

    public async Promise RequestVillageInfo()
    {
        var place = (x, y);
        if (expected == place || (targetVillage is { } there && (there.x, there.y) == place))
            return;
        expected = place;
        (targetVillage, villageFetchServerError) = (null, null);
        DoAfterChangeChecks();
        Village? found = null;
        string? error = null;
        try
        {
            found = await Village.PromiseGetByCoordinates(new() { x = place.x, y = place.y });
        }
        catch (Exception refused)
        {
            error = Failures.Sentence(refused);
        }

        // The player has typed on: this answer is for somewhere else.
        if (expected != place)
            return;
        expected = null;
        // Whoever hears of the target may have something against it.
        (villageFetchServerError, targetVillage) = (error, found);
        if (found is not null || !IsInSight(place))
            ShowOnMap(place.x, place.y);
        DoAfterChangeChecks();
    }

    [UICallable]
    public void OpenMyVillagesPopup() => Opener.ShowPopup<MyOtherVillagesController>(
        DetailWindows.MyOtherVillagesPopup, popup => popup.Setup(village => Choose(village.x, village.y), from: Start));

    [UICallable]
    public void OpenVillageSelection() => Opener.ShowPopup<VillageSearchPopupController>(DetailWindows.VillageSearchPopup, popup =>
    {
        popup.Setup(village => Choose(village.x, village.y));
        if (disabledVillageId is { } disabled)
            popup.SetupDisabledObjects(village => village.id != disabled, disabled, clickOnDisabledVillageTranslationKey!);
    });

    private static string Write(string typed, int value) => TypedNumber.Read(typed) == value ? typed : value.ToString(CultureInfo.InvariantCulture);

    /// <summary>The player is in another village now, or something else has changed on which it depends whether the target will do.</summary>
    protected void CheckAgain()
    {
        // What the server has against a place without a village stays.
        if (targetVillage is null)
            return;
        Measure();
        villageFetchServerError = null;
        DoAfterChangeChecks();
    }

    protected void GoTo(int column, int row)
    {
        // Half of a new place is none.
        xInputDone = yInputDone = false;
        (x, y) = (column, row);
    }

    private void Choose(int column, int row)
    {
        GoTo(column, row);
        // Enter goes on from here, and doesn't open the list again that the player came from.
        Focus.Set(Node.GetInChildren<DigitsTo>().FirstOrDefault(static fields => fields.IsRunning)?.Node);
    }

    private void Measure() => distance = targetVillage is { } target && Start is { } start ? MapIdUtility.GetDistance(start, (target.x, target.y), BootstrapData.Get()) : 0;

    private void FindWhenComplete()
    {
        if (HasPlace)
            RequestVillageInfo().Done();
    }
}
