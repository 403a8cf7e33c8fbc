/*
 * Checks what the text filters write, most of it by looking a filter up by its short name and
 * giving it a value and two whole numbers. The constructor fixes the culture and the language
 * texts, because separators, date order and unit words come from them, and Dispose gives the
 * culture back. The later tests drive the TextFilter component instead, together with a Label and
 * the hand-turned clock of the base class.
 */
using System.Globalization;
using RADadedudev;
using Velmora.Engine;
using Velmora.Framework;

namespace Velmora.Tests.Framework.Text;

public sealed class TextFilterTests : TestFrames
{
    /// <summary>
    /// Field initialisers run before the constructor's body, so this holds the culture from before
    /// the test changed it.
    /// </summary>
    private readonly CultureInfo culture = CultureInfo.CurrentCulture;

    public TextFilterTests()
    {
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("en-US");
        Config.language = new Dictionary<string, string>
        {
            ["RelativeTime_0"] = "{{data}}s",
            ["RelativeTime_1"] = "{{data}}m",
            ["RelativeTime_2"] = "{{data}}h",
            ["RelativeTime.Separator"] = " ",
            ["RelativeTime.Wrapper.Past"] = "{{time}} ago",
            ["RelativeTime.Wrapper.Future"] = "in {{time}}",
            ["Time.HoursMinutes"] = "{{hours}}h {{minutes}}m",
            ["Time.Minutes"] = "{{minutes}}m",
            ["Time.Seconds"] = "{{seconds}}s",
            ["Time.Days"] = "{{days}}d",
            ["Time.DaysHours"] = "{{days}}d {{hours}}h",
        };
    }

    public override void Dispose()
    {
        CultureInfo.CurrentCulture = culture;
        base.Dispose();
    }

    [Fact]
    public void A_summer_day_has_its_own_hour_also_when_it_is_read_in_winter()
    {
        // Replaces the clock of the base class. Berlin is at UTC+2 in July and at UTC+1 in
        // December: 10:00 UTC must read 12:00, where the offset of the clock's own day would give
        // 11:00.
        Clock.Use(new ManualTime(new(2026, 12, 26, 12, 0, 0, TimeSpan.FromHours(1))) { Zone = TimeZoneInfo.FindSystemTimeZoneById("Europe/Berlin") });
        var summer = new DateTimeOffset(2026, 7, 1, 10, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds().ToString(CultureInfo.InvariantCulture);
        Assert.Equal("12:00", new TextFilterTime().FilterInput(summer, 1, 0, null));
    }

    /// <summary>
    /// Halves go to the even digit: 2.25 becomes 2.2 and 2.35 becomes 2.4. Shortened numbers are
    /// cut downwards, so 4321 gives 4.3k but -4321 gives -4.4k. Times are cut too: 431990 seconds
    /// are 4 days, 23 hours, 59 minutes and 50 seconds, written as 4d or 4d 23h depending on the
    /// parameter. Countdown takes 90 as a length but 1700000000 as a moment, which lies before the
    /// clock's 2026 and so leaves nothing. DateTime reads 1700000000000 as milliseconds. Text that
    /// is no number counts as 0.
    /// </summary>
    [Theory]
    [InlineData("Round", "2.25", 1, 0, "2.2")]
    [InlineData("Round", "2.35", 1, 0, "2.4")]
    [InlineData("Floor", "-0.5", 0, 0, "-1")]
    [InlineData("Ceil", "-0.5", 0, 0, "0")]
    [InlineData("SmartRound", "7.5", 5, 0, "7")]
    [InlineData("SmartRound", "4.2", 5, 0, "5")]
    [InlineData("Mult", "1.255", 2, 1, "2.5")]
    [InlineData("Div", "7", 2, 1, "3.5")]
    [InlineData("Sign", "0", 0, 0, "+0")]
    [InlineData("Sign", "-2", 0, 0, "-2")]
    [InlineData("Min", "7", 5, 0, "5")]
    [InlineData("MinimalRounded", "1.50", 2, 1, "+1.5")]
    [InlineData("MinimalRounded", "-1.5", 2, 1, "-1.5")]
    [InlineData("LongNumber", "1234567.9", 1, 0, "+1,234,567")]
    [InlineData("ShortenNumber", "3.14159", 0, 0, "3.14")]
    [InlineData("ShortenNumber", "4321", 0, 0, "4.3k")]
    [InlineData("ShortenNumber", "-4321", 0, 0, "-4.4k")]
    [InlineData("ShortenNumber", "15500", 0, 0, "15k")]
    [InlineData("ShortenNumber", "654321", 1000000, 0, "654,321")]
    [InlineData("ShortenNumber", "5678901", 0, 0, "5.6m")]
    [InlineData("Percent", "0.256", 1, 11, "+25.6%")]
    [InlineData("SmartPercent", "0.25", 0, 1, "+25%")]
    [InlineData("SmartPercent", "-3", 0, 1, "-3")]
    [InlineData("Duration", "90061", 0, 0, "25:01:01")]
    [InlineData("Duration", "-1", 0, 0, "∞")]
    [InlineData("Countdown", "90", 0, 0, "00:01:30")]
    [InlineData("Countdown", "1700000000", 0, 0, "00:00:00")]
    [InlineData("Countdown", "1700000000", 1, 0, "")]
    [InlineData("SecondsToHMS", "7300", 0, 0, "2h")]
    [InlineData("SecondsToHMS", "2", 60, 0, "2m")]
    [InlineData("DateTime", "1700000000000", 1, 1, "11/14 22:13")]
    [InlineData("Date", "no moment", 0, 0, "1/1/1970")]
    [InlineData("SmartTime", "90", 0, 0, "1h 30m")]
    [InlineData("SmartTime", "45", 8, 0, "45s")]
    [InlineData("SmartTime", "14430", 10, 0, "240m")]
    [InlineData("SmartTime", "259200", 10, 0, "3d")]
    [InlineData("SmartTime", "3725", 24, 0, "1h 2m")]
    [InlineData("SmartTime", "431990", 10, 0, "4d")]
    [InlineData("SmartTime", "431990", 42, 0, "4d 23h")]
    [InlineData("SmartTime", "215999", 42, 0, "2d 11h")]
    [InlineData("SmartTime", "21599", 42, 0, "5h 59m")]
    [InlineData("SmartTime", "7199", 42, 0, "119m")]
    [InlineData("Round", "letters", 0, 0, "0")]
    public void A_filter_writes(string filter, string value, int parameter, int second, string expected) =>
        Assert.Equal(expected, TextFilterKinds.ByShortName[filter].FilterInput(value, parameter, second, null));

    /// <summary>
    /// The parameter says how many smaller units may follow the first. 3725 seconds are 1h 2m 5s,
    /// so 1 gives "1h 2m" and 0 gives "1h". A unit of zero is left out, as the minutes of 3605 are,
    /// and a difference of 0 counts as past.
    /// </summary>
    [Theory]
    [InlineData(-3725, 1, "1h 2m ago")]
    [InlineData(-3725, 0, "1h ago")]
    [InlineData(0, 0, "0s ago")]
    [InlineData(3605, 2, "in 1h 5s")]
    public void A_moment_is_told_from_now(int seconds, int decimals, string expected)
    {
        Frame();
        var moment = (GameHelper.GetTimestamp() + seconds).ToString(CultureInfo.InvariantCulture);
        Assert.Equal(expected, TextFilterKinds.ByShortName["RelativeTime"].FilterInput(moment, decimals, 0, null));
    }

    /// <summary>
    /// The expected texts stand in the order English, German, Arabic. Arabic is expected with the
    /// digits 0 to 9, a comma between thousands and a point before decimals, but with the day
    /// before the month.
    /// </summary>
    [Theory]
    [InlineData("LongNumber", "1234567", 0, 0, "1,234,567", "1.234.567", "1,234,567")]
    [InlineData("ShortenNumber", "4321", 0, 0, "4.3k", "4,3k", "4.3k")]
    [InlineData("MinimalRounded", "-2.50", 2, 0, "-2.5", "-2,5", "-2.5")]
    [InlineData("Sign", "1234.5", 1, 0, "+1,234.5", "+1.234,5", "+1,234.5")]
    [InlineData("Percent", "0.256", 0, 11, "25.6%", "25,6 %", "25.6 %")]
    [InlineData("Date", "1700000000", 0, 0, "11/14/2023", "14.11.2023", "14/11/2023")]
    [InlineData("Date", "1700000000", 1, 0, "11/14", "14.11", "14/11")]
    [InlineData("DateTime", "1700000000", 1, 1, "11/14 22:13", "14.11 22:13", "14/11 22:13")]
    [InlineData("Time", "1700000000", 0, 0, "22:13:20", "22:13:20", "22:13:20")]
    [InlineData("Duration", "90061", 0, 0, "25:01:01", "25:01:01", "25:01:01")]
    public void Numbers_dates_and_times_are_written_as_in_the_language(
        string filter, string value, int parameter, int second, string english, string german, string arabic)
    {
        foreach (var (language, expected) in new[] { ("en-US", english), ("de-DE", german), ("ar-EG", arabic) })
        {
            // The filters get no culture as an argument; they are steered through the current one,
            // which Dispose restores.
            CultureInfo.CurrentCulture = PlayerCulture.Of(language, CultureInfo.InvariantCulture);
            var written = TextFilterKinds.ByShortName[filter].FilterInput(value, parameter, second, null)!;
            // A blank may be one that doesn't break.
            Assert.Equal(expected, written.Replace('\u00A0', ' '));
        }
    }

    /// <summary>
    /// Both devices speak English, yet only the British culture is kept; the Thai one gives way to
    /// the culture asked for.
    /// </summary>
    [Theory]
    [InlineData("en-GB", "en-GB")]
    [InlineData("en-TH", "en-US")]
    public void A_device_that_speaks_the_language_keeps_its_own_way_unless_it_counts_other_years(string device, string expected) =>
        Assert.Equal(expected, PlayerCulture.Of("en-US", CultureInfo.GetCultureInfo(device)).Name);

    [Fact]
    public void Numbers_and_names_of_filters_are_unique()
    {
        Assert.Distinct(TextFilterKinds.All.Select(static filter => filter.Id));
        // Two filters with the same short name could not both have an entry, so the counts would
        // differ.
        Assert.Equal(TextFilterKinds.All.Count, TextFilterKinds.ByShortName.Count);
    }

    [Theory]
    [InlineData(60)]
    [InlineData(15)]
    public void A_countdown_in_a_text_misses_no_second_however_calm_the_window_is(int framesInASecond)
    {
        var node = NewNode("text");
        var label = node.Add<Label>();
        var filter = node.Add<TextFilter>();
        Frame();
        (filter.filter, filter.textToFilter) = ("Countdown", (GameHelper.GetTimestamp() + 100).ToString(CultureInfo.InvariantCulture));
        // No frame has run since the filter was set: setting the fields alone must write the
        // label.
        Assert.Equal("00:01:40", label.Text);
        // Each pass lasts exactly one second, as 15 frames of 1/15 or 60 of 1/60. The range keeps
        // the seconds at two digits: 99 left reads 00:01:39 and 91 left reads 00:01:31, so the
        // expected text needs no padding.
        for (var left = 99; left > 90; left--)
        {
            Frame(1.0 / framesInASecond, framesInASecond);
            Assert.Equal($"00:01:{left - 60}", label.Text);
        }

        node.DestroyNow();
        // 61 frames of 1/60 are a little more than a second, so the next tick falls due after the
        // node is gone and must not log an error.
        Frame(count: 61);
        Assert.Empty(Failures);
    }

    [Fact]
    public void A_component_can_change_its_filter()
    {
        var node = NewNode("text");
        var filter = node.Add<TextFilter>();
        node.Add<Label>();
        (filter.modificationType, filter.bindedFieldDefaultValue) = (0, ["2.5"]);
        Frame();
        Assert.Equal("2", filter.filteredValue);
        // The same 2.5 reads 2 under type 0 and 3 under type 2. The test calls Filter after the
        // change, before it reads the result again.
        filter.SetModificationType(2);
        filter.Filter();
        Assert.Equal("3", filter.filteredValue);
        filter.UpdateWithNewFilteredValue("");
        Assert.Equal("3", filter.filteredValue);
    }
}
