using DODezade.Interfaces;
using DODezade.UIComponents.Popups.Search;
using DODezade.Utilities;
using RADadedudev.GraphQL;
using RestAPI.Model;
using Velmora.Rules;
using Sitter = DODezade.Generated.GraphQL.Sitter;

namespace DODezade.Scripts.UIComponents.Windows.Settings;

/// <summary>A list of people who look after accounts: those of the player, or the accounts that he looks after.</summary>
public abstract class BaseSitterSettingsController : VDMViewModel
{
    [ObservableValue] public ObservableList<Sitter> newSitterSettings { get; } = [];

    [ObservableValue] public GraphQLFetchableList<Sitter>? source { get; private set => Set(ref field, value); }

    protected abstract GraphQLFetchableList<Sitter> Fetch();

    public virtual void SyncSitters()
    {
        source = Fetch();
        ObserveWholeOnly(source, Show);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (StageServiceProvider.Instance is not null)
            SyncSitters();
    }

    protected static void Say(string text, ToastMessageType type = ToastMessageType.Success) =>
        Toasts.Show(text, type);

    protected virtual void Show() => newSitterSettings.SyncWith(source!);
}

/// <summary>Who may look after the player's account, and what they may do.</summary>
public class YourSittersSettingsController : BaseSitterSettingsController
{
    // By the id of the sitting. Each answer fills the objects that the player changes.
    private readonly Dictionary<int, SitterPermissions> unsaved = [];
    private bool isAdding;

    [ObservableValue] public OwnPlayer? ownPlayer { get; private set => Set(ref field, value); }

    [ObservableValue] public int mostSitters { get; } = Limits.Sitters;

    /// <summary>Rights were changed and are not saved yet.</summary>
    [ObservableValue] public bool sitterSettingsChanged { get; private set => Set(ref field, value); }

    [UICallable]
    public void SetSitterSettingsChanged(Sitter changed)
    {
        ArgumentNullException.ThrowIfNull(changed);
        var kept = new SitterPermissions();
        Copy(changed.permissions!, kept);
        unsaved[changed.sittingId] = kept;
        sitterSettingsChanged = true;
    }

    /// <summary>Among the players of the alliance and of its union.</summary>
    [UICallable]
    public void AddSitter()
    {
        if (OwnPlayer.Get().alliance is { } alliance)
            OwnAlliance.Get(forceRefresh: true, alliance.id);
        Opener.ShowPopup<PlayerSearchPopupController>(DetailWindows.PlayerSearchPopup, popup =>
            popup.Setup(player => AddSitter(player, popup).Done(), "_addSitter", hideAfterwards: false, MayBecomeSitter, "_additionalEmptyResultInfo"));
    }

    [UICallable]
    public void RemoveSitter(Sitter sitter)
    {
        // While the player thinks, an answer may fill this object with the next one of the list.
        var sitting = sitter.sittingId;
        ConfirmRemoveSitterPopupController.Ask(DetailWindows.ConfirmRemoveSitterPopup, sitter, async () =>
        {
            await StageServiceProvider.Get<IRestApiService>().SitterApi.SitterRemoveSitter(new(sitting));
            Say(Translate.DoTranslate("settings_sitter_sitterRemoved"));
            SyncSitters();
        });
    }

    /// <summary>Says that they are saved only when all of them are.</summary>
    [UICallable]
    public async Promise SaveSitterPermissionChanges()
    {
        var failures = new List<Exception>();
        // All as they are now: the next answer may fill these objects before their turn comes.
        var sitters = newSitterSettings.Where(static sitter => sitter is { player: not null, permissions: not null })
            .Select(sitter => (sitter.sittingId, AsSent(sitter.permissions!), unsaved.GetValueOrDefault(sitter.sittingId))).ToArray();
        foreach (var (sitting, rights, sent) in sitters)
        {
            try
            {
                await StageServiceProvider.Get<IRestApiService>().SitterApi.SitterChangePermissions(new(sitting, rights));
                // What was changed since then is still to be saved.
                if (unsaved.GetValueOrDefault(sitting) == sent)
                    unsaved.Remove(sitting);
            }
            catch (Exception failure)
            {
                failures.Add(failure);
            }
        }

        SyncSitters();
        sitterSettingsChanged = unsaved.Count > 0;
        if (failures.Count > 0)
            Say(Failures.Sentence(failures[0]), ToastMessageType.Error);
        else
            Say(Translate.DoTranslate("settings_sitter_sitterPermissionChangesSaved"));
    }

    public void ForgetChanges()
    {
        unsaved.Clear();
        sitterSettingsChanged = false;
    }

    protected override void OnEnabled()
    {
        if (StageServiceProvider.Instance is not null)
            ownPlayer = OwnPlayer.Get();
        base.OnEnabled();
    }

    protected override GraphQLFetchableList<Sitter> Fetch() => Sitter.CollectionGetFromOwnPlayerSitters(forceRefresh: true);

    protected override void Show()
    {
        base.Show();
        foreach (var sitter in newSitterSettings)
        {
            if (sitter.permissions is { } shown && unsaved.TryGetValue(sitter.sittingId, out var chosen))
                Copy(chosen, shown);
        }

        // Whoever is no sitter any more has no rights to save.
        foreach (var gone in unsaved.Keys.Except(newSitterSettings.Select(static sitter => sitter.sittingId)).ToArray())
            unsaved.Remove(gone);
        sitterSettingsChanged = unsaved.Count > 0;
    }

    private static void Copy(SitterPermissions from, SitterPermissions to)
    {
        (to.sendRaids, to.sendReinforcements, to.sendResources) = (from.sendRaids, from.sendReinforcements, from.sendResources);
        (to.buyAndSpendGold, to.contributeResources) = (from.buyAndSpendGold, from.contributeResources);
        (to.readAndSendMessages, to.deleteMessagesAndReports) = (from.readAndSendMessages, from.deleteMessagesAndReports);
    }

    private static AddSitterPermissions AsSent(SitterPermissions may) => new(
        may.sendRaids, may.sendReinforcements, may.sendResources, may.buyAndSpendGold, may.readAndSendMessages, may.deleteMessagesAndReports, may.contributeResources);

    private bool MayBecomeSitter(Player player) =>
        OwnPlayer.Get().GetRelationToPlayer(player) is TargetRelation.Friendly or TargetRelation.OwnAlliance && !newSitterSettings.Exists(sitter => sitter.player == player);

    private async Promise AddSitter(Player player, PlayerSearchPopupController search)
    {
        // A second tap comes while the first one is under way.
        if (isAdding)
            return;
        isAdding = true;
        var begun = search.Begun;
        try
        {
            await StageServiceProvider.Get<IRestApiService>().SitterApi.SitterAddSitter(new(player.id, AsSent(SitterPermissions.DefaultSitterPermissions())));
        }
        finally
        {
            isAdding = false;
        }

        SyncSitters();
        Say(Translate.DoTranslate("settings_sitter_sitterAdded"));
        search.HideIfStill(begun);
    }
}

/// <summary>The accounts that the player looks after.</summary>
public class SitterForSettingsController : BaseSitterSettingsController
{
    [UICallable]
    public void RemoveSitter(Sitter sitter)
    {
        var (sitting, player) = (sitter.sittingId, sitter.player);
        ConfirmRemoveSitterPopupController.Ask(DetailWindows.ConfirmRemoveSitterForPopup, sitter, async () =>
        {
            await StageServiceProvider.Get<IRestApiService>().SitterApi.SitterStopSitting(new(sitting));
            Say(Translate.DoTranslate("settings_sitterFor_sittingRemoved", new Dictionary<string, string?> { ["PlayerName"] = player?.nameDecoded }));
            SyncSitters();
        });
    }

    protected override GraphQLFetchableList<Sitter> Fetch() => Sitter.CollectionGetFromOwnPlayerSittings(forceRefresh: true);
}
