/*
 * Keeps the label on this node looking like sourceText. Enabling it subscribes DoCopy to the
 * source's LookChanged and copies once; disabling it ends the subscription.
 */
using RADadedudev.GlyphTextHelper;
using Velmora.Engine;

namespace RADadedudev;

/// <summary>Lets the label beside it look like another one, also when that changes.</summary>
public sealed class CopyTextProperties : Behaviour
{
    /// <summary>
    /// The label actually subscribed to, held apart from sourceText so that the old one can still
    /// be let go after sourceText was replaced. Setting sourceText alone does not move the
    /// subscription; Initialize does.
    /// </summary>
    private Label? followed;

    [Stored] public Label? sourceText { get; set; }

    [Stored] public bool excludeColor { get; set; }

    [Stored] public bool excludeRaycast { get; set; }

    [Stored] public bool excludeAlignment { get; set; }

    /// <summary>Takes the look now, and from then on whenever it changes.</summary>
    public void Initialize()
    {
        if (!IsMissing(followed))
            followed.LookChanged -= DoCopy;
        followed = sourceText;
        if (IsMissing(followed))
            return;
        followed.LookChanged += DoCopy;
        DoCopy();
    }

    public void DoCopy()
    {
        if (IsMissing(sourceText) || Node.Get<Label>() is not { } label)
            return;
        var properties = new Properties
        {
            excludeCopyMask = (excludeColor ? Properties.Mask.Color : 0) | (excludeRaycast ? Properties.Mask.RaycastTarget : 0)
                | (excludeAlignment ? Properties.Mask.Alignment : 0),
        };
        // Reading from a label leaves the font style unset, so the weight and italics of the
        // target stay its own.
        properties.ReadFrom(sourceText);
        properties.WriteTo(label);
    }

    protected override void OnEnabled() => Initialize();

    protected override void OnDisabled()
    {
        if (!IsMissing(followed))
            followed.LookChanged -= DoCopy;
        followed = null;
    }
}
