/*
 * The common base of cards that are pressed as a whole, such as ListRow and Tile, which add their
 * own layout and may change Radius. One field, kind, holds the state behind Kind, Chosen, Unread
 * and Own, so a card is only one of these at a time. StateChanged passes the state on to the texts
 * inside, while Draw works out the ground from kind, pointer and focus.
 */
using SkiaSharp;

namespace Velmora.Screens.Kit;

/// <summary>A card that can be pressed as a whole, if somebody listens.</summary>
public abstract class PressableCard : Control
{
    [Stored] private CardKind kind;

    public CardKind Kind
    {
        get => kind;
        set
        {
            kind = value;
            StateChanged();
        }
    }

    public bool Chosen
    {
        get => kind == CardKind.Chosen;
        // Taking the mark away works only if the card has it: false leaves an unread card unread.
        // The earlier kind isn't remembered, so an unread card that was chosen and is released
        // becomes plain. Unread and Own follow the same rule.
        set => Kind = value ? CardKind.Chosen : kind == CardKind.Chosen ? CardKind.Plain : kind;
    }

    public bool Unread
    {
        get => kind == CardKind.Unread;
        set => Kind = value ? CardKind.Unread : kind == CardKind.Unread ? CardKind.Plain : kind;
    }

    public bool Own
    {
        get => kind == CardKind.Own;
        set => Kind = value ? CardKind.Own : kind == CardKind.Own ? CardKind.Plain : kind;
    }

    /// <summary>The colour of a seal, along the side.</summary>
    [Stored] public SealKind? Stripe { get; set => Set(ref field, value); }

    protected override float Overhang => 18;

    protected virtual float Radius => 14;

    protected override void OnStarted()
    {
        base.OnStarted();
        StateChanged();
    }

    protected override void StateChanged()
    {
        base.StateChanged();
        var isOff = !Interactable || kind is CardKind.Off or CardKind.Free;
        // Also what is hidden now, or it would come back as it was.
        foreach (var text in Node.GetInChildren<Text>(includeInactive: true))
            text.IsOff = isOff;
    }

    protected override void Draw(SKCanvas canvas, SKRect area)
    {
        // A card that isn't interactable looks off whatever its kind, while the field keeps the
        // kind for later.
        var look = (Interactable ? kind : CardKind.Off).Look(Radius);
        // Must be asked before the plain hover, which is also true during such a press and would
        // hide it.
        if (IsPressed && IsHovered && CanClick)
            look = look with { Fill = look.Fill.Mix(Palette.Line, 0.25f), FillBelow = look.FillBelow?.Mix(Palette.Line, 0.25f), Light = default };
        else if (IsHovered && CanClick)
            look = look with { Fill = SKColors.White, FillBelow = look.FillBelow is null ? null : Palette.CardTop };
        if (IsFocusShown)
            look = look with { Ring = Palette.Focus, RingWidth = 3, RingDistance = 3 };
        look.Draw(canvas, area);
        if (Stripe is { } stripe)
            Cards.DrawStripe(canvas, area, Radius, stripe);
        // Goes by kind and not by the look chosen above, so a free place keeps its dashes even
        // when it isn't interactable.
        if (kind == CardKind.Free)
            Cards.DrawDashes(canvas, area, Radius);
    }
}
