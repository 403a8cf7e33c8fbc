/*
 * Shows one player with his villages, oases and artefacts, and leads to what can be done with him.
 * Setup clears what the last player left, asks for the new one and observes him. UpdatePlayer then
 * runs whenever he changes and asks for his villages, which ShowVillages turns into rows;
 * artefacts and oases are added to the rows as their answers come. Each such round takes a turn
 * from questions, and answers about villages and oases count only while their turn is the last.
 * One row at a time can be renamed, the one in currentEditedVillage.
 */
using RADadedudev.GraphQL;
using RestAPI.Model;
using Velmora.Game.Backend;
using Velmora.Screens.Texts;

namespace DODezade.UIComponents.Windows;

/// <summary>What can be known of a player, and what can be done with him.</summary>
public sealed class PlayerDetailsController : DetailWindowController, ILinkTarget<int>
{
    public enum Tab
    {
        Info = 0,
        Villages = 1,
        Description = 2,
    }

    public enum SortBy
    {
        None = 0,
        PopulationSize = 1,
        VictoryPoints = 2,
        VillageName = 3,
        RegionName = 4,
    }

    private readonly LastOnly questions = new();
    private VillageWithOases? currentEditedVillage;

    [ObservableValue] public Player? player { get; private set => Set(ref field, value); }

    [ObservableValue] public int currentTab { get; set => Set(ref field, value); }

    [ObservableValue] public ObservableList<VillageWithOases> villages { get; private set => Set(ref field, value); } = [];

    [ObservableValue] public int oasesAmount { get; private set => Set(ref field, value); }

    /// <summary>A number of <see cref="SortBy"/>; without one the villages stand as the server sent them.</summary>
    [ObservableValue] public int sortedBy { get; set { if (Set(ref field, value)) SortVillages(); } }

    /// <summary>Villages lie in regions.</summary>
    [ObservableValue] public bool hasRegions { get; private set => Set(ref field, value); }

    [ObservableValue] public bool mayWriteMessage { get; private set => Set(ref field, value); }

    [ObservableValue] public bool isOther { get; private set => Set(ref field, value); }

    /// <summary>Where he lives, and whether it is a man or a woman, as far as he tells.</summary>
    [ObservableValue] public string about { get; private set => Set(ref field, value); } = "";

    public void Setup(int thing)
    {
        currentTab = (int)Tab.Info;
        // ShowVillages observes the population of each row's village. That has to end before the
        // list is emptied, or the villages of the last player would go on calling AskAgain.
        foreach (var row in villages)
            StopObserveObjectProperties(row.village);
        (villages, oasesAmount, sortedBy, currentEditedVillage) = ([], 0, (int)SortBy.None, null);
        hasRegions = BootstrapData.GetNoFetch().serverSupportedFeatures?.isEuropeMap == true;
        StopObserving(player);
        // Villages or oases still on their way for the last player must not land in this one's
        // list.
        questions.Drop();
        // The out value is there at once, filled or not, so it can be shown and observed before
        // the answer comes.
        var answer = Player.PromiseGet(out var asked, thing);
        player = asked;
        isOther = thing != OwnPlayer.Get().id;
        (about, mayWriteMessage) = ("", false);
        ObserveWhole(player, UpdatePlayer, deepObserve: false, instantlyCallWhenFilled: false);
        // An answer that says nothing new tells nobody.
        if (player.isKnown)
            UpdatePlayer();
        Await(answer, asked).Done();
    }

    [UICallable]
    public void OpenVillagePage() => currentTab = (int)Tab.Villages;

    [UICallable]
    public void WriteMessage() => Opener.ShowNewMessagePopup(player);

    [UICallable]
    public void WriteNote() => Opener.OpenWriteNotePopup(player!);

    [UICallable]
    public void ShowMoreOptions() => Opener.ShowPopup<PlayerMoreOptionsController>(DetailWindows.PlayerMoreOptionsPopup, popup => popup.Setup(player!));

    [UICallable]
    public void ActivateEditMode(VillageWithOases villageToEdit)
    {
        ArgumentNullException.ThrowIfNull(villageToEdit);
        // The former row leaves edit mode without being saved. Choosing the same row again starts
        // over with the village's present name.
        currentEditedVillage?.editMode = false;
        (villageToEdit.editModeVillageName, villageToEdit.editMode) = (villageToEdit.village.nameDecoded, true);
        currentEditedVillage = villageToEdit;
    }

    [UICallable]
    public void LeaveEditMode()
    {
        currentEditedVillage?.editMode = false;
        currentEditedVillage = null;
    }

    [UICallable]
    public async Promise SaveEdit()
    {
        // Row, village and written name are held in locals, because the player may turn to another
        // row during the await.
        if (currentEditedVillage is not { village: var village, editModeVillageName: var name } edited)
            return;
        await StageServiceProvider.Get<IRestApiService>().VillageApi.VillageChangeNames(new([new VillageChangeNamesRequestBodyData(village.id, name)]));
        village.Update((int)Village.Query.All);
        OwnVillage.Get(forceRefresh: true, village.id, OwnVillage.Query.Name);
        edited.editMode = false;
        // Another row may have been opened meanwhile; that one stays the edited one.
        if (ReferenceEquals(edited, currentEditedVillage))
            currentEditedVillage = null;
    }

    private async Promise Await(Promise<Player> answer, Player asked)
    {
        // Setup doesn't wait for this. A failure hides the window only if this player is still the
        // one shown and nothing is known of him, and it is thrown on either way.
        try
        {
            await answer;
        }
        catch
        {
            // Without a player there is nothing to show; the failure says why.
            if (!asked.isKnown && ReferenceEquals(player, asked))
                Hide();
            throw;
        }
    }

    private void UpdatePlayer()
    {
        // A new turn for each change: if he changes again before his villages have come, the
        // earlier answer is ignored.
        var question = questions.Begin();
        var own = OwnPlayer.Get();
        mayWriteMessage = own.MayWriteMessage(player!);
        // The text keys count from 1 and the enum from 0, so the value 0 reads "player_gender1"
        // and 1 reads "player_gender2". A gender that is missing or not specified gives an empty
        // text, which the next line leaves out together with its separator.
        var gender = player!.profile?.gender is { } told and not Gender.NotSpecified ? Translate.DoTranslate(FormattableString.Invariant($"player_gender{(int)told + 1}")) : "";
        about = string.Join(" · ", new[] { player.profile?.locationDecoded, gender }.Where(static part => !string.IsNullOrEmpty(part)));
        Village.PromiseCollectionGetFromPlayerVillages(player!.id).Then(list =>
        {
            if (question.IsLast)
                ShowVillages(list, question);
        }).Done();
    }

    private void ShowVillages(IEnumerable<Village> list, LastOnly.Turn question)
    {
        // Counted up as the oases of each village come: answers of 2, 0 and 1 make 3. Without this
        // reset a second round would add to the first.
        oasesAmount = 0;
        villages = [.. list.Select(static village => new VillageWithOases(village))];
        // Sorting makes a new list of the same row objects, so what is written to a row later
        // shows wherever it stands.
        SortVillages();
        ShowArtefacts(Artefact.PromiseCollectionGetBySmallArtefacts());
        ShowArtefacts(Artefact.PromiseCollectionGetByLargeArtefacts());
        foreach (var row in villages)
        {
            ObserveObjectProperty(row.village, nameof(Village.population), AskAgain);
            // The answers may come in any order. The turn is checked again in each, since a newer
            // round has set the sum back to 0 and must not get oases of an older one.
            OccupiedOasis.PromiseCollectionGetFromVillageOccupiedOases(row.village.id).Then(oases =>
            {
                if (!question.IsLast)
                    return;
                row.oases = [.. oases];
                oasesAmount += oases.Count;
            }).Done();
        }
    }

    /// <summary>The map has seen a village grow, and all of them together are counted above.</summary>
    private void AskAgain() => Player.Get(forceRefresh: true, player!.id);

    /// <summary>
    /// Called once for small and once for large artefacts. A row keeps the first name it gets, so a
    /// village found in both answers shows the one that came first.
    /// </summary>
    private void ShowArtefacts(Promise<GraphQLFetchableList<Artefact>> asked)
    {
        // Kept from the moment of asking: if a newer round has replaced the rows by then, a late
        // answer writes only to the old ones.
        var rows = villages;
        asked.Then(artefacts =>
        {
            foreach (var row in rows)
                row.artefactName ??= artefacts.FirstOrDefault(artefact => artefact?.village?.id == row.village.id)?.nameDecoded;
        }).Done();
    }

    private void SortVillages()
    {
        // The sorting is stable, so rows that are equal keep the order they had: sorted by
        // population and then by victory points, villages with the same points still stand by
        // population. None or an unknown number gives null and leaves the list untouched.
        IEnumerable<VillageWithOases>? sorted = (SortBy)sortedBy switch
        {
            SortBy.PopulationSize => villages.OrderByDescending(static row => row.village.population),
            SortBy.VictoryPoints => villages.OrderByDescending(static row => row.village.victoryPoints),
            SortBy.VillageName => villages.OrderBy(static row => row.village.nameDecoded, StringComparer.CurrentCulture),
            SortBy.RegionName => villages.OrderByDescending(static row => row.village.region?.name, StringComparer.CurrentCulture),
            _ => null,
        };
        if (sorted is not null)
            villages = [.. sorted];
    }

    [WindowSample(DetailWindows.PlayerDetailsPopup)]
    private static void ShowSample() => Opener.OpenPlayerProfilePopup(OwnPlayer.Get().id);
}
