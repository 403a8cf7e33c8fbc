/*
 * Keeps a player's two profile texts and the list of medals that can still be inserted into them.
 * A subclass calls Setup to empty the medal list, then the Fill methods, and then
 * UpdateAvailableMedals, since filling alone doesn't refresh what is offered. After that, each
 * change to either text refreshes the offer. The picker receives the filtered list and hands back
 * the code of the chosen medal, which goes into the active input field.
 */
namespace DODezade.UIComponents.Windows;

/// <summary>Two texts of a profile, into which medals can be put that stand in neither of them yet.</summary>
public abstract class EditDescriptionBase : GenericPopupWithInsertInEditButton
{
    private readonly ObservableList<MedalsPicker.MedalData> playerMedals = [];
    private readonly ObservableList<MedalsPicker.MedalData> medalDataForPicker = [];

    [ObservableValue] public string currentColumn1 { get; set { if (Set(ref field, value)) UpdateAvailableMedals(); } } = "";

    [ObservableValue] public string currentColumn2 { get; set { if (Set(ref field, value)) UpdateAvailableMedals(); } } = "";

    [ObservableValue] public int availableMedalsCount { get; private set => Set(ref field, value); }

    protected override string Written => currentColumn1 + "\n" + currentColumn2;

    public virtual void UpdateAvailableMedals()
    {
        // A medal whose code is "[#7]" drops out once either text contains "[#7]", and returns
        // when the player deletes that code. The closing bracket keeps "[#71]" from counting as a
        // match.
        medalDataForPicker.SyncWith(playerMedals, medal => !Holds(currentColumn1, medal) && !Holds(currentColumn2, medal));
        availableMedalsCount = medalDataForPicker.Count;
    }

    [UICallable]
    public virtual void OpenMedals() => Opener.ShowPopup<MedalsPicker>(DetailWindows.MedalsPicker, picker => picker.Setup(medalDataForPicker, OnMedalSelected));

    public virtual void OnMedalSelected(string medalCode) => InsertInActiveInputField(medalCode);

    protected void Setup() => playerMedals.Clear();

    /// <summary>
    /// Adds to what is already there, so Setup has to run first or the medals would pile up; null
    /// adds nothing.
    /// </summary>
    protected void FillPlayerGameworldMedals(IEnumerable<MedalGameworld>? medals) => playerMedals.AddRange(
        medals?.Select(static medal => new MedalsPicker.MedalData(MedalsPicker.MedalType.GameworldMedal, medal.id)
        {
            categoryName = medal.nameDecoded,
            spriteIndex = medal.spriteIndex,
            rank = medal.rank,
        }) ?? []);

    protected void FillPlayerRevaziMedals(IEnumerable<MedalLifetime>? medals) => playerMedals.AddRange(
        medals?.Select(static medal => new MedalsPicker.MedalData(MedalsPicker.MedalType.RevaziMedal, medal.id) { categoryName = medal.nameDecoded, imgUrl = medal.imgUrl }) ?? []);

    protected void FillPlayerAllianceMedals(IEnumerable<AllianceMedal>? medals) => playerMedals.AddRange(
        medals?.Select(static medal => new MedalsPicker.MedalData(MedalsPicker.MedalType.AllianceMedal, medal.id)
        {
            categoryName = medal.categoryNameDecoded,
            spriteIndex = medal.spriteIndex,
            rank = medal.rank,
            week = medal.week,
        }) ?? []);

    /// <summary>
    /// A null text holds no medal, so it never keeps one out of the offer.
    /// </summary>
    private static bool Holds(string? column, MedalsPicker.MedalData medal) => column?.Contains(medal.medalCode, StringComparison.Ordinal) == true;
}
