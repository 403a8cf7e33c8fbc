/*
 * Crossfades with two images: the normal one from the base's binding, and a transition image that
 * is made at the first change of picture. SetUpdatedSprite fades the new picture in on the
 * transition image and the old one out on the normal image. SwitchSprites then gives the normal
 * image the new picture and place, and makes the transition image transparent for the next change.
 */
using System.Numerics;
using DODezade.Utilities;
using SkiaSharp;

namespace DODezade.UIComponents;

/// <summary>Chooses a picture like its base, and lets the new one fade over the old one.</summary>
public sealed class SpriteSelectDatabindingWithTransition : SpriteSelectDatabinding
{
    private string? currentSprite;
    private Image? transitionImage;
    private Image? normalTargetImage;
    private Tween? fading;

    [Stored] public float crossfadeDuration { get; set; } = 0.4f;

    protected override void SetUpdatedSprite(string newSprite)
    {
        if (newSprite == currentSprite)
            return;
        normalTargetImage ??= (Image)binding!.selectedComponent;
        // The first picture is simply there.
        if (currentSprite is null)
        {
            currentSprite = newSprite;
            base.SetUpdatedSprite(newSprite);
            return;
        }

        // This must come before the assignment: SwitchSprites reads currentSprite, and has to
        // finish the earlier fade with the earlier picture.
        fading?.Complete();
        currentSprite = newSprite;
        transitionImage ??= MakeTransitionImage(normalTargetImage);
        transitionImage.Source = newSprite;
        fading = new Sequence()
            .Insert(0, TweenHelper.DOFade(transitionImage, 1, crossfadeDuration))
            .Insert(0, TweenHelper.DOFade(normalTargetImage, 0, crossfadeDuration))
            .Then(SwitchSprites).For(this);
    }

    protected override void SetUpdatedPosition(Vector3 posConfig)
    {
        if (transitionImage is null || currentSprite is null)
        {
            base.SetUpdatedPosition(posConfig);
            return;
        }

        // The old picture keeps its place while it fades; SwitchSprites carries the new place
        // over. Z holds the scale for both axes: (10, 20, 0.5) means place 10, 20 at half size.
        transitionImage.Node.Position = new(posConfig.X, posConfig.Y, 0);
        transitionImage.Node.Scale = new(posConfig.Z, posConfig.Z, 1);
    }

    private void SwitchSprites()
    {
        var (normal, transition) = (normalTargetImage!, transitionImage!);
        (normal.Node.Position, normal.Node.Scale) = (transition.Node.Position, transition.Node.Scale);
        // Place and picture are taken over before the normal image becomes opaque, so the old
        // picture doesn't flash up again.
        base.SetUpdatedSprite(currentSprite!);
        normal.Color = SKColors.White;
        transition.Color = SKColors.White.WithAlpha(0);
    }

    private static Image MakeTransitionImage(Image normal)
    {
        var node = new Node("TransitionSprite");
        var image = node.Add<Image>();
        (image.Fit, image.Color, image.IsTarget) = (normal.Fit, SKColors.White.WithAlpha(0), false);
        // The second image takes no room in the parent's layout, so its neighbours don't move; it
        // copies the normal image's box instead.
        node.Add<LayoutElement>().Ignore = true;
        node.SetParent(normal.Node.Parent);
        node.SiblingIndex = normal.Node.SiblingIndex + 1;
        var (from, to) = (normal.Box, image.Box);
        (to.AnchorMin, to.AnchorMax, to.Pivot, to.SizeDelta, to.Offset) = (from.AnchorMin, from.AnchorMax, from.Pivot, from.SizeDelta, from.Offset);
        node.Scale = normal.Node.Scale;
        return image;
    }
}
