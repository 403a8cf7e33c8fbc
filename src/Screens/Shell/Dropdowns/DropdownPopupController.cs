/*
 * Holds the field whose options are on show, together with the choice it had at opening.
 * DropdownListController shows the window and then calls Setup on it, so one popup can serve one
 * field after another. A field compares list with itself before it hides the popup. The sample
 * methods go the same way, with a field made below Opener.
 */
using System.Globalization;
using DODezade.UIComponents.Windows;

namespace DODezade.UIComponents.Popups.DropdownList;

/// <summary>Shows the options of whichever field has opened it.</summary>
public sealed class DropdownPopupController : DetailWindowController
{
    [ObservableValue] public DropdownListController? list { get; private set => Set(ref field, value); }

    /// <summary>What counted when the list was opened.</summary>
    [ObservableValue] public DropdownOption? chosen { get; private set => Set(ref field, value); }

    /// <summary>
    /// The choice is copied once, so a later change of selectedOption leaves chosen as it was until
    /// the next Setup.
    /// </summary>
    public void Setup(DropdownListController dropdown)
    {
        ArgumentNullException.ThrowIfNull(dropdown);
        (list, chosen) = (dropdown, dropdown.selectedOption);
    }

    [WindowSample(DetailWindows.DropdownPopup)]
    private static void ShowSample() => MakeSampleField().OpenDropdown();

    [WindowSample(DetailWindows.DropdownWithRecentPopup)]
    private static void ShowSampleWithRecent()
    {
        var list = MakeSampleField();
        list.includingRecentSelections = true;
        list.OpenDropdown();
    }

    private static DropdownListController MakeSampleField()
    {
        // Both samples reuse this node and its field, which is why the flag for recent selections
        // is set back below.
        var node = Opener.Node.Find("sample field") ?? new Node("sample field", Opener.Node);
        var list = node.GetOrAdd<DropdownListController>();
        (list.popupTitle, list.includingRecentSelections) = ("Target", false);
        var villages = new DropdownOption(0, "Villages", "symbols/village", ignoreTranslate: true, isCategoryTitle: true) { expanded = true };
        for (var i = 1; i <= 6; i++)
            villages.AddSubOption(new(i, $"Village {i}", icon: null, ignoreTranslate: true, rightSideIcon: "signs/pop", rightSideText: (i * 97).ToString(CultureInfo.InvariantCulture)));
        // The recent list holds the same object as the heading's entry at index 2: Village 3, with
        // 3 * 97 = 291 at its right.
        list.SetOptions([new(10, "Nowhere", icon: null, ignoreTranslate: true), villages], [villages.subOptions![2]]);
        return list;
    }
}
