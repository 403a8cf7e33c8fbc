using RestAPI.Model;

namespace DODezade.Generated.GraphQL;

public partial class FarmList
{
    /// <summary>The server refused the list, or at least one of the raids last started.</summary>
    [ObservableValue] public bool hadError { get; set => Set(ref field, value); }

    /// <summary>How many of the raids last started have not left.</summary>
    [ObservableValue] public int refusedRaids { get; private set => Set(ref field, value); }

    /// <summary>Why the server refused the list as a whole.</summary>
    public string errorMessage { get; private set; } = "";

    /// <summary>The share of its targets that raiders are on their way to.</summary>
    [ObservableValue] public float runningShare { get; private set => Set(ref field, value); }

    /// <summary>To be shown as plain text.</summary>
    [ObservableValue] public string nameDecoded { get; private set => Set(ref field, value); } = "";

    /// <summary>The targets of the raids last started, in the order of the answer.</summary>
    public List<Target> associatedRaids { get; } = [];

    public override void AfterServerDataCallback()
    {
        base.AfterServerDataCallback();
        nameDecoded = name.DecodeBrowserName();
        runningShare = slotsAmount > 0 ? Math.Min(1, runningRaidsAmount / (float)slotsAmount) : 0;
    }

    /// <summary>Marks the targets that the server refused, and returns how many raids have started.</summary>
    public int SetErrorState(FarmListResponse list)
    {
        ArgumentNullException.ThrowIfNull(list);
        associatedRaids.Clear();
        var started = 0;
        foreach (var answer in list.Targets ?? [])
        {
            var target = Target.Fetch(Target.TargetSource.RootLevel, answer.Id, fetchIfMissing: false);
            associatedRaids.Add(target);
            if (!target.SetError(answer.Error))
                started++;
        }

        errorMessage = list.Error.DecodeBrowserHtmlString();
        refusedRaids = errorMessage.Length > 0 && associatedRaids.Count == 0 ? slotsAmount : associatedRaids.Count - started;
        hadError = refusedRaids > 0 || errorMessage.Length > 0;
        return started;
    }

    /// <summary>Takes the marks away; what the errors were can still be read.</summary>
    public void ResetErrorState()
    {
        hadError = false;
        foreach (var target in associatedRaids)
            target.hadError = false;
    }
}
