/*
 * Lets the player pick an alliance and a kind of relation, checks them against the diplomacy of
 * his own alliance and sends the offer. The search, the choice of a type and new data of the own
 * alliance all lead to CheckValid, which sets the error and the flags for the view. Opening the
 * popup clears the earlier choice.
 */
using DODezade.UIComponents.Popups.Search;
using RestAPI.Model;
using Velmora.Rules;
using Velmora.Screens.Social.Alliances;

namespace DODezade.UIComponents.Windows.AllianceInfo;

/// <summary>Offers another alliance a truce, or declares war on it.</summary>
public sealed class AllianceDiplomacyAddPopup : DetailWindowController
{
    [ObservableValue] public Alliance? selectedAlliance { get; private set => Set(ref field, value); }

    /// <summary>
    /// Setting it doesn't check anything; chosenType goes through SelectType, which does.
    /// </summary>
    [ObservableValue] public OwnAllianceDiplomacyRelation.Type selectedType { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(chosenType)); } }

    /// <summary>The same as a number, for a row of choices.</summary>
    [ObservableValue] public int chosenType { get => (int)selectedType; set => SelectType((OwnAllianceDiplomacyRelation.Type)value); }

    [ObservableValue]
    public string? error
    {
        get;
        private set
        {
            if (Set(ref field, value))
                NotifyObservers(nameof(whyNot));
        }
    }

    /// <summary>
    /// Falls back to the general request to choose when there is no particular error.
    /// </summary>
    [ObservableValue] public string whyNot => error ?? Translate.DoTranslate("alliance_diplomacy_choose");

    [ObservableValue] public bool everythingValid { get; private set => Set(ref field, value); }

    /// <summary>Another truce would be one too many.</summary>
    [ObservableValue] public bool hasAllNaps { get; private set => Set(ref field, value); }

    [ObservableValue] public OwnAlliance? alliance { get; private set => Set(ref field, value); }

    [UICallable]
    public void OpenAllianceSearch() => Opener.ShowPopup<AllianceSearchPopupController>(
        DetailWindows.AllianceSearchPopup,
        search => search.SetupForOthers(picked =>
        {
            selectedAlliance = picked;
            CheckValid();
        }));

    [UICallable]
    public void SelectType(OwnAllianceDiplomacyRelation.Type type)
    {
        selectedType = type;
        CheckValid();
    }

    public void CheckValid()
    {
        // Cleared first, so the reason against an earlier choice doesn't outlast it.
        error = null;
        var diplomacy = alliance?.diplomacy;
        // The bound holds for truces alone, and an unknown number of them doesn't block: null
        // compared with >= gives false.
        hasAllNaps = selectedType == OwnAllianceDiplomacyRelation.Type.NAP && diplomacy?.existingNapAmount >= Limits.Pacts;
        everythingValid = !hasAllNaps && selectedAlliance is not null && selectedType != OwnAllianceDiplomacyRelation.Type.None;
        // HasSelected reads the id of the selected alliance, so it mustn't be reached without one.
        if (hasAllNaps || selectedAlliance is null)
            return;
        if (HasSelected(diplomacy?.existingRelations))
            error = Translate.DoTranslate("alliance_diplomacy_alreadyExistingContract");
        // Checked last, so an open offer in either direction replaces the message about an
        // existing contract.
        if (HasSelected(diplomacy?.incomingOffers) || HasSelected(diplomacy?.ownOffers))
            error = Translate.DoTranslate("alliance_diplomacy_alreadyOpenOffer");
    }

    [UICallable]
    public Promise Confirm()
    {
        // The type is carried over by its number, so both enums have to number the kinds alike.
        // The request is begun before the popup hides, and DiplomacySteps.Take gets its promise.
        var offer = DiplomacySteps.Api.DiplomacySendOffer(new(selectedAlliance!.id, (DiplomacySendOfferRequest.TypeEnum)(int)selectedType));
        Hide();
        return DiplomacySteps.Take(offer, selectedType == OwnAllianceDiplomacyRelation.Type.War ? "alliance_diplomacy_warDeclared" : "alliance_diplomacy_sent");
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // Needs the former alliance still in the field, so it stands before the new one is set.
        StopObserving(alliance);
        (selectedAlliance, selectedType) = (null, OwnAllianceDiplomacyRelation.Type.None);
        alliance = DiplomacySteps.FreshAlliance;
        ObserveWhole(alliance, CheckValid, deepObserve: false, instantlyCallWhenFilled: true);
        // The observer is called at once just when the data is there. This call resets the flags
        // for the emptied choice in any case.
        CheckValid();
    }

    /// <summary>
    /// Compares ids, not objects, and passes over relations without another alliance. A missing
    /// list counts as no match.
    /// </summary>
    private bool HasSelected(IEnumerable<OwnAllianceDiplomacyRelation?>? relations) => relations?.Any(relation => relation?.otherAlliance?.id == selectedAlliance!.id) == true;
}
