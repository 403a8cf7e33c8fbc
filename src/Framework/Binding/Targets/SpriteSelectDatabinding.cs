using System.Numerics;
using Velmora.Engine;

namespace RADadedudev;

/// <summary>
/// Shows the picture that a table has for a number or text. An image without one is hidden; by number, one that has shown a
/// picture keeps it.
/// </summary>
public class SpriteSelectDatabinding : ComponentObjectBinding
{
    [Stored]
    public BaseSpriteConfig? spritesFromConfig
    {
        get;
        set
        {
            field = value;
            if (isInitialized)
                CallUpdateTarget();
        }
    }

    [Stored] public SpritePositioningCfg? spritePositioning { get; set; }

    /// <summary>Names of pictures by number, where there is no table.</summary>
    [Stored] public string[] availableSprites { get; set; } = [];

    protected bool hadCorrectSpriteOnce { get; private set; }

    public bool IsConfigByString() => spritesFromConfig is SpriteByStringCfg;

    protected override void UpdateTarget()
    {
        if (!IsConfigByString())
        {
            base.UpdateTarget();
            return;
        }

        if (GetNextBoundObject(0) is not { } first || !HasTarget(first) || first.GetValue() is not string key)
            return;
        var sprite = spritesFromConfig!.Find(key);
        if (sprite is null)
            Log.Warning($"Key {key} not found in sprites config", this);
        else
            SetUpdatedSprite(sprite);
        ShowImage(sprite is not null);
    }

    protected override void UpdateTargetWithIndex(int index)
    {
        var sprite = spritesFromConfig is not null ? spritesFromConfig.Find(index) : (uint)index < (uint)availableSprites.Length ? availableSprites[index] : null;
        if (spritePositioning?.spritePositions.TryGetValue(index, out var place) == true)
            SetUpdatedPosition(place);
        if (sprite is not null)
            SetUpdatedSprite(sprite);
        ShowImage(sprite is not null || hadCorrectSpriteOnce);
    }

    /// <summary>Subclasses may let the pictures fade into each other.</summary>
    protected virtual void SetUpdatedSprite(string newSprite)
    {
        hadCorrectSpriteOnce = true;
        binding!.Write(newSprite);
    }

    /// <summary>x, y and the scale.</summary>
    protected virtual void SetUpdatedPosition(Vector3 posConfig)
    {
        Node.Position = new(posConfig.X, posConfig.Y, 0);
        Node.Scale = new(posConfig.Z, posConfig.Z, 1);
    }

    private void ShowImage(bool isShown)
    {
        if (binding!.selectedComponent is Image image)
            image.Enabled = isShown;
    }
}
