/*
 * Turns the fill of one stock into the colour, border and sign of its bar. Setting
 * additionalResourceInfo moves the observing to the new stock and computes at once; later changes
 * of the stock run UpdateColor again. Crop is judged at both ends, the other resources just by how
 * full they are.
 */
using DODezade.Scripts.DataManagementHelpers;
using Velmora.Screens.Kit;

namespace DODezade.UIComponents.Windows.VillageOverview;

/// <summary>The colour of a stock's bar: full stores lose what comes, and an empty granary starves troops.</summary>
public class ResourceBarColorSetter : InjectableViewModel
{
    private const int Crop = 4;
    /// <summary>
    /// The place in the array is the resourceIndex; 0 belongs to no resource, and its empty text
    /// makes UpdateColor fall back to wood.
    /// </summary>
    private static readonly string[] Signs = ["", "wood", "clay", "iron", "crop"];

    public enum Color
    {
        Green,
        Yellow,
        Red,
    }

    [ObservableValue, InjectableValue(hasToBeSet = false)]
    public AdditionalResourceInfo? additionalResourceInfo
    {
        get;
        set
        {
            if (ReferenceEquals(field, value))
                return;
            // The old stock has to be let go before the field changes, or it would go on
            // triggering updates here.
            StopObserving(field);
            SetObject(ref field, value);
            ObserveWhole(value, UpdateColor);
            UpdateColor();
        }
    }

    [ObservableValue] public Color color { get; private set { if (Set(ref field, value)) NotifyObservers(nameof(kind)); } }

    [ObservableValue] public bool redBorder { get; private set => Set(ref field, value); }

    [ObservableValue] public ProgressKind kind => color switch { Color.Green => ProgressKind.Good, Color.Yellow => ProgressKind.Reward, _ => ProgressKind.Life };

    /// <summary>The name of the flat sign.</summary>
    [ObservableValue] public string sign { get; private set => Set(ref field, value); } = "wood";

    public void UpdateColor()
    {
        // With no stock the last colour and sign remain.
        if (additionalResourceInfo is not { } stock)
            return;
        var (isCrop, fill) = (stock.resourceIndex == Crop, stock.fillPercent);
        sign = Signs.ElementAtOrDefault(stock.resourceIndex) is { Length: > 0 } name ? name : "wood";
        redBorder = isCrop && fill <= 0.1f;
        // The first match counts, so the crop cases must stand before the general ones: at 0.15
        // crop is yellow but clay green. At 0.95 both are yellow, and from 1 on red.
        color = fill switch
        {
            < 0.1f when isCrop => Color.Red,
            < 0.2f when isCrop => Color.Yellow,
            < 0.9f => Color.Green,
            < 1 => Color.Yellow,
            _ => Color.Red,
        };
    }
}
