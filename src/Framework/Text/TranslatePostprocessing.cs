/*
 * Rewrites what a label shows after the Translate beside it has updated. Enabling subscribes to
 * OnUpdateTarget; that event books one call for the next frame, and the call reads the label's
 * text, sends it through Process and writes it back. The flag didScheduleUpdate lets several
 * events before that call count as one.
 */
using RADadedudev;
using Velmora.Engine;

namespace DODezade.Utilities;

/// <summary>Changes the beginning and the end of the translated text beside it, in the frame after each change.</summary>
public sealed class TranslatePostprocessing : Behaviour
{
    private Translate? translateComponent;
    private Label? textComponent;
    private bool didScheduleUpdate;

    public enum ChangeType
    {
        NoChange = 0,
        UpperCase = 1,
        LowerCase = 2,
    }

    [Stored] public string prefix { get; set; } = "";

    [Stored] public string suffix { get; set; } = "";

    [Stored] public string removePrefix { get; set; } = "";

    [Stored] public string removeSuffix { get; set; } = "";

    [Stored] public ChangeType changeFirstLetter { get; set; }

    /// <summary>
    /// Cuts first, then changes the letter, then adds, so the letter is the first one left after
    /// the cut and prefix keeps its own case. With removePrefix "the ", UpperCase and suffix "!",
    /// "the sword" becomes "Sword!".
    /// </summary>
    public string Process(string text)
    {
        if (removePrefix.Length > 0 && text.StartsWith(removePrefix, StringComparison.Ordinal))
            text = text[removePrefix.Length..];
        if (removeSuffix.Length > 0 && text.EndsWith(removeSuffix, StringComparison.Ordinal))
            text = text[..^removeSuffix.Length];
        if (text.Length > 0)
        {
            text = changeFirstLetter switch
            {
                ChangeType.UpperCase => char.ToUpperInvariant(text[0]) + text[1..],
                ChangeType.LowerCase => char.ToLowerInvariant(text[0]) + text[1..],
                _ => text,
            };
        }

        return prefix + text + suffix;
    }

    protected override void OnEnabled()
    {
        (translateComponent, textComponent) = (Sibling<Translate>(), Sibling<Label>());
        translateComponent.OnUpdateTarget += ScheduleUpdate;
    }

    protected override void OnDisabled() => translateComponent?.OnUpdateTarget -= ScheduleUpdate;

    private void ScheduleUpdate()
    {
        if (didScheduleUpdate)
            return;
        didScheduleUpdate = true;
        GameHelper.PleaseCallNextFrame(Update);
    }

    private void Update()
    {
        // Cleared before the text is written, so that an event from here on can book the next
        // frame again.
        didScheduleUpdate = false;
        if (!IsMissing(textComponent))
            textComponent.Text = Process(textComponent.Text);
    }
}
