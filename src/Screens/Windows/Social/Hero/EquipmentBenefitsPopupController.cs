using System.Globalization;
using System.Text.RegularExpressions;
using DODezade.UIComponents.Windows;

namespace DODezade.Scripts.UIComponents.Windows.Hero;

/// <summary>What everything that the hero wears does together.</summary>
public partial class EquipmentBenefitsPopupController : DetailWindowController
{
    private static readonly char[] Marks = ['.', ',', '\'', '’', '\u00A0', '\u202F'];

    private HeroEquipment? shown;

    /// <summary>A line for each kind of effect.</summary>
    [ObservableValue] public ObservableList<string> equipmentBenefits { get; private set => Set(ref field, value); } = [];

    public virtual void Setup(HeroEquipment heroEquipment)
    {
        StopObserving(shown);
        shown = heroEquipment;
        ObserveWhole(shown, () => UpdateEquipment(heroEquipment), deepObserve: false, instantlyCallWhenFilled: true);
    }

    private void UpdateEquipment(HeroEquipment heroEquipment) => equipmentBenefits =
    [
        .. heroEquipment.GetAsArray().Where(item => item != heroEquipment.bag)
            .SelectMany(static item => item.attributes ?? [])
            .GroupBy(static effect => effect.effectType)
            .Select(static effects => WithSum(effects.First(), effects.Sum(static effect => effect.value ?? 0))),
    ];

    // The same number can stand inside another one, such as the 5 in "15 days".
    private static string WithSum(InventoryItemAttributes first, float sum)
    {
        var text = first.effectDescriptionDecoded;
        if (first.value is not { } value)
            return text;
        var all = sum.ToString("#,0.##", CultureInfo.CurrentCulture);
        return Numbers().Replace(text, number => Read(number.Value) == (decimal)value ? all : number.Value);
    }

    /// <summary>The server groups digits in the language of its text: what parts off three of them at the end is no decimal mark.</summary>
    private static decimal Read(string number)
    {
        var mark = number.LastIndexOfAny(Marks);
        var digits = string.Concat(number.Where(char.IsAsciiDigit));
        var decimals = mark < 0 || number.Length - mark - 1 == 3 ? 0 : number.Length - mark - 1;
        return decimal.Parse(digits.Insert(digits.Length - decimals, "."), NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture);
    }

    [GeneratedRegex(@"[0-9]+(?:[.,'’\u00A0\u202F][0-9]+)*")]
    private static partial Regex Numbers();
}
