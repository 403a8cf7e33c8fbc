/*
 * Looks a Plus feature up in a fixed list of those that exist in the browser only; a page sets
 * plusFeature and reads isBrowserOnly, while code can ask the static Is directly.
 */
using static DODezade.UIComponents.Windows.GoldShop.GoldShopAdvantagesController;

namespace DODezade.UIComponents.Windows.GoldShop;

/// <summary>Tells whether something that Plus brings exists in the browser only.</summary>
public class VelmoraPlusBrowserOnlyChecker : InjectableViewModel
{
    private static readonly PlusFeature[] browserOnlyFeatures = [PlusFeature.LinkList, PlusFeature.FullScreen];

    [ObservableValue, InjectableValue]
    public int plusFeature
    {
        get;
        set
        {
            // The lookup runs only when Set returns true.
            if (Set(ref field, value))
                isBrowserOnly = Is((PlusFeature)value);
        }
    }

    [ObservableValue] public bool isBrowserOnly { get; private set => Set(ref field, value); }

    public static bool Is(PlusFeature feature) => browserOnlyFeatures.Contains(feature);
}
