/*
 * Lists medals and reports the chosen one to whoever opened the picker, as a code that can stand
 * in a text. Setup has to come first, because it fills the list and stores the callback that
 * SelectMedal calls. The picker stays open for further choices and hides itself once the last
 * medal is taken.
 */
using System.Globalization;

namespace DODezade.UIComponents.Windows;

/// <summary>Medals that can be put into a text.</summary>
public sealed class MedalsPicker : DetailWindowController
{
    private Action<string>? onMedalSelected;

    public enum MedalType
    {
        AllianceMedal = 0,
        GameworldMedal = 1,

        /// <summary>One that a player takes from world to world.</summary>
        RevaziMedal = 2,
    }

    [ObservableValue] public ObservableList<MedalData> medals { get; } = [];

    /// <summary>What stands for a medal in a text.</summary>
    public static string GetMedalCode(string medalId, bool isRevaziMedal)
    {
        ArgumentNullException.ThrowIfNull(medalId);
        // Id "12" becomes "[#g12]" for a RevaziMedal and "[#12]" for both other types.
        return isRevaziMedal ? $"[#g{medalId}]" : $"[#{medalId}]";
    }

    public void Setup(IEnumerable<MedalData> availableMedals, Action<string> callback)
    {
        ArgumentNullException.ThrowIfNull(availableMedals);
        ArgumentNullException.ThrowIfNull(callback);
        medals.SyncWith(availableMedals);
        onMedalSelected = callback;
    }

    [UICallable]
    public void SelectMedal(MedalData medal)
    {
        ArgumentNullException.ThrowIfNull(medal);
        onMedalSelected?.Invoke(medal.medalCode);
        // Taken out of the picker's own list, so that it can't be chosen there twice and the count
        // below notices when none is left.
        medals.Remove(medal);
        Toasts.Success("medalAdded");
        if (medals.Count == 0)
            Hide();
    }

    public sealed class MedalData(MedalType type, int number) : ObservableModel
    {
        [ObservableValue] public MedalType medalType { get; } = type;

        [ObservableValue] public int id { get; } = number;

        /// <summary>
        /// Worked out once from the constructor's arguments. Type and id have no setters, so the
        /// code can't drift away from them. The invariant culture keeps the number's form
        /// independent of the device's language.
        /// </summary>
        [ObservableValue] public string medalCode { get; } = GetMedalCode(number.ToString(CultureInfo.InvariantCulture), type == MedalType.RevaziMedal);

        [ObservableValue] public string? categoryName { get; set => Set(ref field, value); }

        [ObservableValue] public int spriteIndex { get; set => Set(ref field, value); }

        [ObservableValue] public int rank { get; set => Set(ref field, value); }

        [ObservableValue] public int week { get; set => Set(ref field, value); }

        [ObservableValue] public string? imgUrl { get; set => Set(ref field, value); }
    }
}
