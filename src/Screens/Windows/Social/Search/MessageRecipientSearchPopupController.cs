/*
 * Collects several recipients, where the base popup picks one object. Setup gives the base no
 * callback; choices gather in selectedObjects, and ConfirmRecipients hands that list to
 * selectionCallback. Groups are offered by FilterAlreadySelectedSpecials, which depends on the
 * alliance's members as they arrive. Each change of choice or members ends in ChoiceChanged, which
 * brings the view up to date.
 */
using RADadedudev.GraphQL;

namespace DODezade.UIComponents.Popups.Search;

/// <summary>Whom a message is for: players, and groups of the player's alliance.</summary>
public sealed class MessageRecipientSearchPopupController : GenericSearchPopupController<Player>
{
    private Action<ObservableList<MessageRecipient>>? selectionCallback;
    private GraphQLFetchableList<OwnAllianceMember>? members;

    [ObservableValue] public ObservableList<MessageRecipient> selectedObjects { get; private set => Set(ref field, value); } = [];

    [ObservableValue] public ObservableList<MessageRecipient> allianceRecipients { get; } = [new("[ally]"), new("[off]"), new("[def]")];

    /// <summary>With somebody else in it.</summary>
    [ObservableValue] public bool hasAlliance { get; private set => Set(ref field, value); }

    /// <summary>Not all groups of allies are chosen yet.</summary>
    [ObservableValue] public bool hasAlliesLeft { get; private set => Set(ref field, value); }

    /// <summary>The message was for somebody before; now it may be for nobody.</summary>
    [ObservableValue] public bool isChange { get; private set => Set(ref field, value); }

    protected override string searchType => "recipient";

    public void Setup(ObservableList<MessageRecipient> selectedObjectList, Action<ObservableList<MessageRecipient>>? whenConfirmed)
    {
        Setup(whenChosen: null);
        selectionCallback = whenConfirmed;
        // The old list must be let go before members is replaced, or it would go on reporting to
        // this popup.
        StopObserving(members);
        hasAlliance = OwnPlayer.Get().alliance is not null;
        members = OwnPlayer.Get().alliance is { } own ? OwnAllianceMember.CollectionGetFromOwnAllianceMembers(forceRefresh: true, own.id) : null;
        ObserveWhole(members, MembersChanged, instantlyCallWhenFilled: false);
        // A new list, so adding and removing here leaves the opener's list as it was if the popup
        // is closed without confirming.
        selectedObjects = [.. selectedObjectList];
        isChange = selectedObjects.Count > 0;
        ChoiceChanged();
    }

    /// <summary>
    /// Adds to the list and leaves selectedObject alone, unlike the base, which would replace the
    /// one choice.
    /// </summary>
    [UICallable]
    public override void SelectObject(Player thing)
    {
        selectedObjects.Add(new(thing));
        ChoiceChanged();
    }

    [UICallable]
    public void SelectSpecialObject(MessageRecipient recipient)
    {
        selectedObjects.Add(recipient);
        ChoiceChanged();
    }

    [UICallable]
    public void Unselect(MessageRecipient recipient)
    {
        // If this player is still the only one found, ConfirmRecipients would add him again right
        // after his removal.
        selectedObject = null;
        selectedObjects.Remove(recipient);
        ChoiceChanged();
    }

    [UICallable]
    public void RemoveAll()
    {
        selectedObject = null;
        selectedObjects.Clear();
        ChoiceChanged();
    }

    [UICallable]
    public void ConfirmRecipients()
    {
        // The base selects the only player found by itself. He counts as chosen on confirming
        // without a tap, unless he is in the list already.
        if (selectedObject is { } only && FilterAlreadySelectedPlayers(only))
            selectedObjects.Add(new(only));
        selectionCallback?.Invoke(selectedObjects);
        Hide();
    }

    /// <summary>
    /// Compares the objects, not their ids. A recipient without a player never matches.
    /// </summary>
    [UICallable]
    public bool FilterAlreadySelectedPlayers(Player player) => !selectedObjects.Exists(recipient => ReferenceEquals(recipient.player, player));

    /// <summary>
    /// Groups are compared by type, so one handed to Setup as another object still counts as
    /// chosen. If the player is the alliance's only attacker, OFF has no other reader and isn't
    /// offered; until the members are known it is.
    /// </summary>
    [UICallable]
    public bool FilterAlreadySelectedSpecials(MessageRecipient special) =>
        hasAlliance && !selectedObjects.Exists(recipient => recipient.type == special.type) && HasReaders(special.type);

    protected override async Promise<List<Player>> DoBackendSearch(string text) =>
        [.. await Player.PromiseCollectionGetByFindPlayers(text, Player.Query.WithProfileStub)];

    /// <summary>Besides the player; true until the members are known.</summary>
    private bool HasReaders(MessageRecipientType group) => members is not { isFilled: true } || members.Any(member => member.player?.id != OwnPlayer.Get().id && group switch
    {
        MessageRecipientType.OFF => member.specialization == OwnAllianceMemberSpecialization.ATTACKER,
        MessageRecipientType.DEF => member.specialization == OwnAllianceMemberSpecialization.DEFENDER,
        _ => true,
    });

    private void MembersChanged()
    {
        // Until now having an alliance was enough. In one whose only member is the player this
        // turns false, and no group is offered.
        hasAlliance = HasReaders(MessageRecipientType.ALLY);
        ChoiceChanged();
    }

    private void ChoiceChanged()
    {
        // Worked out anew each time, as it depends on the choice, hasAlliance and the members
        // together.
        hasAlliesLeft = allianceRecipients.Any(FilterAlreadySelectedSpecials);
        Repeat.ReRenderAllUnder(Node);
    }

    [WindowSample(DetailWindows.MessageRecipientSearchPopup)]
    private static void ShowSample() =>
        Opener.ShowPopup<MessageRecipientSearchPopupController>(DetailWindows.MessageRecipientSearchPopup, static popup => popup.Setup([], whenConfirmed: null));
}
