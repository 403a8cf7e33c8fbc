using DODezade.Scripts.DataManagementHelpers;
using Velmora.Rules;

namespace Velmora.Screens.Military;

/// <summary>What an improvement makes of one of a unit's strengths.</summary>
/// <param name="strength">Of a unit that nobody has improved.</param>
/// <param name="level">The one that it leads to.</param>
public sealed class SmithyGain(string icon, string textKey, int strength, int level) : ObservableModel
{
    [ObservableValue] public string icon { get; } = icon;

    [ObservableValue] public string textKey { get; } = textKey;

    [ObservableValue] public double before { get; } = Units.Sharpened(strength, level - 1);

    [ObservableValue] public double after { get; } = Units.Sharpened(strength, level);

    /// <summary>Scouts never attack: what a unit can't do is left out.</summary>
    public static ObservableList<SmithyGain> Of(TroopInfo? step)
    {
        if (step?.unitInfo is not { } unit)
            return [];
        (string Icon, string Text, int Strength)[] strengths =
        [
            ("crossed-swords", "unitInfo_attack", unit.attackPower),
            ("checked-shield", "unitInfo_againstFoot", unit.defencePowerAgainstInfantry),
            ("horse-head", "unitInfo_againstRiders", unit.defencePowerAgainstCavalry),
        ];
        return [.. strengths.Where(static one => one.Strength > 0).Select(one => new SmithyGain(one.Icon, one.Text, one.Strength, step.amount))];
    }
}
