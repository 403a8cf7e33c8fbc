/*
 * Covers the dropdown with one choice and the filter list with several. Field makes a dropdown
 * with a plain entry 1 and a group 2 that holds entry 3; WeekdayFilter offers the days in two
 * groups and keeps the confirmed ones in Preferences. The tests call the controllers or tap the
 * shown texts, then compare what was reported with what the controls hold.
 */
using DODezade.UIComponents.Popups.DropdownList;
using DODezade.UIComponents.Popups.MainMenu.MultiSelectableList;

namespace Velmora.Tests.Client.Shell;

public sealed class DropdownTests : IDisposable
{
    private readonly WindowScreen screen = new();

    public void Dispose() => screen.Dispose();

    [Fact]
    public void A_heading_opens_and_an_entry_is_the_choice()
    {
        var (field, other) = (Field("First"), Field("Second"));
        var chosen = new List<int?>();
        field.OpenDropdown(option => chosen.Add(option?.value));
        screen.Run(0.5);
        // A group only opens at a tap. Nothing may be reported before the entry inside it is
        // tapped.
        screen.Program.TapText("Group of First");
        screen.Run(0.1);
        Assert.Empty(chosen);

        screen.Program.TapText("Entry of First");
        Assert.Equal([3], chosen);
        Assert.Equal("", screen.Seen);

        other.OpenDropdown();
        // The callback given to the first OpenDropdown still hears of a choice made by code after
        // its popup has closed. The popup of the other field stays open meanwhile.
        field.SelectOptionWithValue(1);
        Assert.Equal([3, 1], chosen);
        Assert.Equal("DropdownPopup", screen.Seen);
        // No option has the value 77, so the choice of 1 remains.
        field.SelectOptionWithValue(77);
        Assert.Equal(1, field.selectedOption!.value);
        Assert.Empty(screen.Program.Errors);
    }

    [Fact]
    public void A_long_list_opens_where_the_chosen_entry_is()
    {
        var list = new Node("field", screen.Canvas).Add<DropdownListController>();
        ObservableList<DropdownOption> options = [.. Enumerable.Range(1, 60).Select(static i => new DropdownOption(i, $"Village {i}", icon: null, ignoreTranslate: true))];
        list.SetOptions(options);
        list.SelectOptionWithValue(50);
        list.OpenDropdown();
        screen.Run(1);
        var entry = screen.Program.Find("Village 50");
        // The centre of the row has to lie inside the scroll view; finding the label alone would
        // not show that the list was scrolled to it.
        Assert.True(entry.Node.GetInParents<ScrollView>()!.Node.Get<Box>()!.WorldRect.Contains(entry.Box.WorldRect.Center));
    }

    [Fact]
    public void Only_what_was_confirmed_is_remembered()
    {
        var list = new Node("filter", screen.Canvas).Add<WeekdayFilter>();
        List<DayOfWeek> reported = [];
        list.Setup(values => reported = [.. values]);
        Assert.Empty(reported);

        var weekend = list.options[1];
        list.ToggleMainOption(weekend);
        // The whole weekend counts as two days and Monday as one, which makes 3. Here expanded is
        // true for the group whose days are all chosen, and it falls back to false once Saturday
        // is taken out.
        list.ToggleSubOption(list.options[0], list.options[0].subOptions![0]);
        Assert.Equal((3, true, false), (list.selectedFilters, weekend.expanded, list.options[0].expanded));
        list.ToggleSubOption(weekend, weekend.subOptions![0]);
        Assert.Equal((2, false), (list.selectedFilters, weekend.expanded));
        Assert.Empty(reported);
        list.ConfirmFiltersChoice();
        Assert.Equal([DayOfWeek.Monday, DayOfWeek.Sunday], reported);

        // This change is not confirmed, so switching the node off and on drops it and brings back
        // Monday and Sunday.
        list.ToggleMainOption(weekend);
        list.Node.SetActive(false);
        list.Node.SetActive(true);
        Assert.Equal([DayOfWeek.Monday, DayOfWeek.Sunday], list.GetSelectedValues());

        // Only the 6 is a day of the list, Saturday. The empty piece, the letter and the unknown
        // 99 are passed over without spoiling the rest.
        Preferences.Plain.SetText("WeekdayFilter", "6,,x,99");
        list.Setup(values => reported = [.. values]);
        Assert.Equal([DayOfWeek.Saturday], reported);
        // A reset needs no confirmation: it clears the stored text and the selection and reports
        // an empty list at once.
        list.ResetFilters();
        Assert.Equal(("", 0, 0), (Preferences.Plain.GetText("WeekdayFilter"), reported.Count, list.selectedFilters));
    }

    private DropdownListController Field(string name)
    {
        var field = new Node(name, screen.Canvas).Add<DropdownListController>();
        var group = new DropdownOption(2, $"Group of {name}", icon: null, ignoreTranslate: true);
        group.AddSubOption(new(3, $"Entry of {name}", icon: null, ignoreTranslate: true));
        field.SetOptions([new(1, $"Plain of {name}", icon: null, ignoreTranslate: true), group]);
        return field;
    }

    private sealed class WeekdayFilter : MultiSelectableListControllerWithPersistedState<DayOfWeek>
    {
        protected override string StatePrefStoreKey => "WeekdayFilter";

        public override ObservableList<DropdownOption> SetupOptions()
        {
            // The groups have values outside 0 to 6, so they cannot be mistaken for one of the
            // days, whose values are their DayOfWeek numbers.
            var (work, weekend) = (new DropdownOption(100, "work", icon: null), new DropdownOption(101, "weekend", icon: null));
            work.AddSubOption(new((int)DayOfWeek.Monday, "monday", icon: null));
            work.AddSubOption(new((int)DayOfWeek.Tuesday, "tuesday", icon: null));
            weekend.AddSubOption(new((int)DayOfWeek.Saturday, "saturday", icon: null));
            weekend.AddSubOption(new((int)DayOfWeek.Sunday, "sunday", icon: null));
            return [work, weekend];
        }
    }
}
