using DODezade.Scripts.UIComponents.Windows.PlayerTasks;
using DODezade.UIComponents.Windows;
using RADadedudev.GraphQL;
using Velmora.Game.Session;

namespace DODezade.MainUI;

/// <summary>What the whole main screen shows of the player, his village and his hero, kept fresh.</summary>
public class RootLevelObservables : ViewModelWithPolling
{
    private IPlayersSurveysService? surveys;
    // The order at whose end the village was last asked for, and how many waited then for the master builder.
    private int askedAtEndOf, waitingOrders;
    private int heroLevel;

    [ObservableValue, PollForUpdates(30, (int)OwnPlayer.Query.All)]
    public OwnPlayer? ownPlayer { get; private set => Set(ref field, value); }

    [ObservableValue, PollForUpdates(30, (int)OwnVillage.Query.All)]
    public OwnVillage? ownVillage { get; private set => Set(ref field, value); }

    /// <summary>On another device the player finds, renames and leaves villages, too.</summary>
    [ObservableValue, PollForUpdates(30, (int)OwnVillage.Query.Name)]
    public GraphQLFetchableList<OwnVillage>? villages { get; private set => Set(ref field, value); }

    [ObservableValue, PollForUpdates(30, (int)OwnHero.Query.All)]
    public OwnHero? hero { get; private set => Set(ref field, value); }

    [ObservableValue, PollForUpdates(10, (int)Messages.Query.All)]
    public Messages? messages { get; private set => Set(ref field, value); }

    [ObservableValue] public bool isDevelopBuild { get; private set => Set(ref field, value); }

    [ObservableValue] public bool isTestEnvironment { get; private set => Set(ref field, value); }

    /// <summary>It runs on this device, and nothing of it is in the browser.</summary>
    [ObservableValue] public bool isOwnWorld => OwnWorlds.IsPlayed;

    /// <summary>Server time, once a second.</summary>
    [ObservableValue] public int currentTimestamp { get; private set => Set(ref field, value); }

    /// <summary>One that the player hasn't opened yet.</summary>
    [ObservableValue] public bool isNewSurveyAvailable { get; private set => Set(ref field, value); }

    [ObservableValue] public bool surveyAvailable { get; private set => Set(ref field, value); }

    /// <summary>Rewards that wait, of this village and of the whole realm: both are behind the same button.</summary>
    [ObservableValue] public int tasksToCollect { get; private set => Set(ref field, value); }

    // The same objects again: what badges count is asked for more often than the rest.
    [PollForUpdates(5, (int)OwnPlayer.Query.UnreadReportsCount)]
    private OwnPlayer? ownPlayerReportsCount => ownPlayer;

    [PollForUpdates(5, (int)OwnPlayer.Query.NotCollectedTasks)]
    private OwnPlayer? ownPlayerNotCollectedTasksCount => ownPlayer;

    [PollForUpdates(5, (int)OwnVillage.Query.NotCollectedTasks)]
    private OwnVillage? ownVillageNotCollectedTasksCount => ownVillage;

    [UICallable]
    public void ShowTasks() => Opener.ShowTasks();

    protected override void OnCreated()
    {
        base.OnCreated();
        ownPlayer = OwnPlayer.Get();
        ObserveWhole(ownPlayer, CountTasks, deepObserve: true);
        villages = OwnVillage.CollectionGetNoFetchFromOwnPlayerVillages();
        ObserveWhole(villages, LearnNewVillages, deepObserve: false);
        hero = OwnHero.GetFromOwnPlayerHero();
        heroLevel = hero.level;
        ObserveProperty(hero, nameof(OwnHero.level), HeroLevelChanged);
        messages = Messages.GetFromOwnPlayerMessages();
        var build = StageServiceProvider.Get<IBuildSettingsService>();
        (isDevelopBuild, isTestEnvironment) = (build.BuildSettings.isDevelopBuild, build.IsTestEnvironment);
        surveys = StageServiceProvider.Get<IPlayersSurveysService>();
        surveys?.SurveyStateChanged += UpdateSurveyState;
        UpdateSurveyState();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        StageServiceProvider.Get<IVillageChangeService>().CallWithNewVillageData(CurrentVillageChanged);
    }

    protected override void OnStarted() => RepeatedCallHelper.RepeatedCalling(UpdateTimestamp, 1.0, Node);

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        surveys?.SurveyStateChanged -= UpdateSurveyState;
    }

    private void LearnNewVillages()
    {
        foreach (var village in villages!)
            OwnVillage.Get(village.id);
    }

    /// <summary>Each level brings points to share out; what tells of a reward only speaks of the level.</summary>
    private void HeroLevelChanged()
    {
        var before = heroLevel;
        heroLevel = hero!.level;
        if (!hero.isFilled)
            return;
        if (heroLevel > before)
            Toasts.Success("hero_levelReached", "level", heroLevel);
        hero.Update((int)OwnHero.Query.All);
    }

    private void UpdateSurveyState()
    {
        surveyAvailable = surveys?.IsSurveyAvailable == true;
        isNewSurveyAvailable = surveys?.IsNewSurvey == true;
    }

    private void CurrentVillageChanged(OwnVillage village)
    {
        StopObserving(ownVillage);
        ownVillage = village;
        waitingOrders = 0;
        ObserveWhole(village, CountTasks, deepObserve: true);
        ObserveWhole(village, LookAfterMasterBuilder, deepObserve: true, instantlyCallWhenFilled: true);
        CountTasks();
    }

    private void CountTasks() => tasksToCollect = (ownPlayer?.notCollectedTasks ?? 0) + (ownVillage?.notCollectedTasks ?? 0);

    private void UpdateTimestamp()
    {
        currentTimestamp = GameHelper.GetTimestamp();
        if (ownVillage?.buildEvents?.Find(IsOver) is not { } order || order.id == askedAtEndOf)
            return;
        // A house is finished without a word from the server.
        askedAtEndOf = order.id;
        ownVillage.Update((int)OwnVillage.Query.All);
    }

    private bool IsOver(BuildEvent order) => order.typeEnum == BuildEvent.BuildEventType.BuildTask && order.timestamp < currentTimestamp;

    /// <summary>He takes his gold when he begins.</summary>
    private void LookAfterMasterBuilder()
    {
        var before = waitingOrders;
        waitingOrders = ownVillage!.buildEvents?.Count(static order => order.typeEnum == BuildEvent.BuildEventType.MasterBuilderTask) ?? 0;
        if (waitingOrders < before)
            ownPlayer?.Update((int)OwnPlayer.Query.OnlyWallet);
    }
}
