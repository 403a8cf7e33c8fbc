/*
 * Keeps the picture's first material and derives from it, never from the one now shown, so
 * repeated changes do not build on each other. Each setter applies all three values anew.
 */
using SkiaSharp;
using Velmora.Engine;

namespace RADadedudev;

/// <summary>Sets colour and numbers of the material that the picture beside it is drawn by. Equal settings share one material.</summary>
public sealed class MaterialColorSetter : Behaviour
{
    private IHasMaterial? picture;
    private Material? originalMaterial;

    [Stored]
    public SKColor color
    {
        get;
        set
        {
            field = value;
            UpdateMaterial();
        }
    } = SKColors.White;

    [Stored]
    public float floatValue
    {
        get;
        set
        {
            field = value;
            UpdateMaterial();
        }
    } = 1;

    [Stored]
    public float floatValue2
    {
        get;
        set
        {
            field = value;
            UpdateMaterial();
        }
    } = 1;

    public void UpdateMaterial()
    {
        // Values set before creation are only stored, since there is no picture yet; OnCreated
        // applies them.
        if (picture is not null && originalMaterial is not null)
            picture.Material = originalMaterial.With(color, floatValue, floatValue2);
    }

    /// <summary>As it was before.</summary>
    public void Reset()
    {
        // The three values stay stored, so the next setter call brings all of them back.
        if (picture is not null)
            picture.Material = originalMaterial;
    }

    protected override void OnCreated()
    {
        picture = Node.Get<IHasMaterial>();
        // Must be read before the update below, which replaces the picture's material.
        originalMaterial = picture?.Material;
        UpdateMaterial();
    }
}
