/*
 * Checks an alliance's name and tag while they are typed and keeps the error text for each.
 * Setting allianceName or allianceTag to a different value runs NameChanged or TagChanged, which
 * set the touched flag, the error and its flag, and then nameAndTagAreValid. Views read
 * shownNameError and shownTagError, which are empty while the flag is off. Error texts and flags
 * can also be set from outside, but then UpdateNameAndTagAreValid must be called by hand.
 */
using Velmora.Rules;

namespace DODezade.UIComponents.Windows;

/// <summary>The name and tag of an alliance while the player writes them. The errors of the server go into the same places.</summary>
public class AllianceNameEditBaseController : DetailWindowController
{
    public const int NameMaximumLength = Limits.AllianceName;
    public const int TagMaximumLength = Limits.AllianceTag;

    public enum InputError
    {
        None,
        Empty,
        TooLong,
    }

    [ObservableValue]
    public string allianceName
    {
        get;
        set
        {
            if (Set(ref field, value))
                NameChanged();
        }
    } = "";

    [ObservableValue]
    public string allianceTag
    {
        get;
        set
        {
            if (Set(ref field, value))
                TagChanged();
        }
    } = "";

    /// <summary>
    /// shownNameError is computed from this flag and nameError and has no setter, so both of them
    /// announce it when they change.
    /// </summary>
    [ObservableValue] public bool allianceNameHasError { get; set { if (Set(ref field, value)) NotifyObservers(nameof(shownNameError)); } }

    [ObservableValue] public bool allianceTagHasError { get; set { if (Set(ref field, value)) NotifyObservers(nameof(shownTagError)); } }

    [ObservableValue] public string nameError { get; set { if (Set(ref field, value)) NotifyObservers(nameof(shownNameError)); } } = "";

    [ObservableValue] public string tagError { get; set { if (Set(ref field, value)) NotifyObservers(nameof(shownTagError)); } } = "";

    [ObservableValue] public bool nameTouched { get; private set => Set(ref field, value); }

    [ObservableValue] public bool tagTouched { get; private set => Set(ref field, value); }

    [ObservableValue] public bool nameAndTagAreValid { get; protected set => Set(ref field, value); }

    [ObservableValue] public int longestName { get; } = NameMaximumLength;

    [ObservableValue] public int longestTag { get; } = TagMaximumLength;

    [ObservableValue] public string shownNameError => allianceNameHasError ? nameError : "";

    [ObservableValue] public string shownTagError => allianceTagHasError ? tagError : "";

    /// <summary>
    /// Length is tested first, and null counts as empty. With maxLength 3, "abcd" gives TooLong; ""
    /// gives Empty if checkEmpty is true and None if it is false.
    /// </summary>
    public static InputError GetError(string? input, int maxLength, bool checkEmpty) =>
        input?.Length > maxLength ? InputError.TooLong : checkEmpty && string.IsNullOrEmpty(input) ? InputError.Empty : InputError.None;

    public void NameChanged()
    {
        // Set before the check because it is passed on as checkEmpty: once the player has changed
        // the name, clearing it is an error.
        nameTouched = true;
        var error = GetError(allianceName, NameMaximumLength, nameTouched);
        // Without an error the old text stays in nameError; the flag below is what hides it, so
        // shownNameError becomes "".
        if (error != InputError.None)
            nameError = TextOf(error, NameMaximumLength, "alliance_nameError");
        allianceNameHasError = error != InputError.None;
        // The field forgets it with each letter.
        NotifyObservers(nameof(shownNameError));
        UpdateNameAndTagAreValid();
    }

    public void TagChanged()
    {
        tagTouched = true;
        var error = GetError(allianceTag, TagMaximumLength, tagTouched);
        if (error != InputError.None)
            tagError = TextOf(error, TagMaximumLength, "alliance_tagError");
        allianceTagHasError = error != InputError.None;
        NotifyObservers(nameof(shownTagError));
        UpdateNameAndTagAreValid();
    }

    /// <summary>
    /// Looks at the texts as well as the flags, because untouched fields are empty without having
    /// an error yet.
    /// </summary>
    public void UpdateNameAndTagAreValid() =>
        nameAndTagAreValid = !allianceNameHasError && !allianceTagHasError && !string.IsNullOrEmpty(allianceName) && !string.IsNullOrEmpty(allianceTag);

    protected override void OnEnabled()
    {
        // The order matters: emptying a name left from the last time runs NameChanged, which marks
        // it as touched and sets the error for an empty field. Only afterwards are the error texts
        // and then the flags cleared, so the window opens without complaints.
        base.OnEnabled();
        (allianceName, allianceTag, tagError, nameError) = ("", "", "", "");
        (tagTouched, nameTouched, allianceNameHasError, allianceTagHasError, nameAndTagAreValid) = (false, false, false, false, false);
    }

    private static string TextOf(InputError error, int most, string whenEmpty) => error == InputError.Empty
        ? Translate.DoTranslate(whenEmpty)
        : Translate.DoTranslate("maximumLengthError", new Dictionary<string, string?> { ["max"] = FormattableString.Invariant($"{most}") });
}
