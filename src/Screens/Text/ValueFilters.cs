/*
 * Filters that turn one text value into another, each handing its number, name and menu path to
 * the base constructor and doing its work in FilterInput. Those for times derive from
 * TextFilterDate and share its state: PrepareFilter has to run before timestamp, Moment, GetDate
 * or GetTime are read. Numbers are read and written in the invariant culture, while the decimal
 * mark and the capital letter of a relative day follow the current one.
 */
using System.Globalization;
using DODezade.Utilities;
using Velmora.Framework;

namespace DODezade.RADadedudevExtensions.TextFilters
{
    public sealed class TextFilterBold() : InlineTextFilter(41, "Bold", "Text/Bold")
    {
        public override bool MakesMarkup => true;

        /// <summary>
        /// Only the input goes through Literal. The tags are put around its result, as they have to
        /// remain markup.
        /// </summary>
        public override string FilterInput(string? textToFilter, int parameter, int secondParameter, TextFilter? component) =>
            $"<b>{PlayerMadeText.Literal(textToFilter)}</b>";
    }

    public sealed class TextFilterSprite() : InlineTextFilter(88, "Sprite", "Graphics/Sprite")
    {
        public override bool MakesMarkup => true;

        /// <summary>
        /// The text names the sheet and parameter the picture on it: Atlas with parameter 3 gives a
        /// tag for index 3 of Atlas. The invariant culture keeps the number's form the same in
        /// every language.
        /// </summary>
        public override string FilterInput(string? textToFilter, int parameter, int secondParameter, TextFilter? component) =>
            string.Create(CultureInfo.InvariantCulture, $"<sprite=\"{textToFilter}\" index={parameter}>");
    }

    /// <summary>The code of a named colour, for a tag around it.</summary>
    public sealed class TextFilterColor() : InlineTextFilter(89, "TextColor", "Graphics/Color")
    {
        public override string FilterInput(string? textToFilter, int parameter, int secondParameter, TextFilter? component) =>
            TextColorExtension.GetColorCode(textToFilter ?? "");
    }

    /// <summary>The time of day at which something ends that takes so many seconds from now.</summary>
    public sealed class TextFilterTimeCountUp() : TextFilterDate(90, "TimeCountUp", "Time/TimeCountUp (hh:mm:ss with given offset)", "1 = Hide year", everyFrames: 30)
    {
        public override string FilterInput(string? textToFilter, int parameter, int secondParameter, TextFilter? component)
        {
            // A text that is no whole number, null included, shows nothing instead of a wrong
            // time.
            if (!int.TryParse(textToFilter, NumberStyles.Integer, CultureInfo.InvariantCulture, out var seconds))
                return "";
            // The sum is made in long, so a large offset cannot overflow an int. PrepareFilter
            // takes its moment as text: at timestamp 1000 an input of 90 is handed on as 1090.
            PrepareFilter(((long)GameHelper.GetTimestamp() + seconds).ToString(CultureInfo.InvariantCulture), component: null);
            return GetTime(hideSec: false);
        }
    }

    /// <summary>"At" a time of day, and "on" which day unless that is today; also for seconds from now.</summary>
    public sealed class TextFilterWhen() : TextFilterDate(105, "When", "Time/When (at HH:mm:ss, with the day unless it is today)", "1 = Hide second", everyFrames: 30)
    {
        public override string FilterInput(string? textToFilter, int parameter, int secondParameter, TextFilter? component)
        {
            PrepareFilter(textToFilter, component);
            // Read once, so that the offset and the question whether it is today use the same
            // moment.
            var now = (long)GameHelper.GetTimestamp();
            // A value too small to be a moment counts as seconds from now. The first PrepareFilter
            // served to read it; this second one replaces it with the real moment, on which
            // Moment, GetDate and GetTime below depend.
            if (timestamp < FirstMoment)
                PrepareFilter((now + timestamp).ToString(CultureInfo.InvariantCulture), component);
            var isToday = Moment.Date == DateTimeOperationsUtils.GetShownDay(now);
            // Both wordings are given the day and the time; the choice of key decides between
            // them. Parameter 1 leaves out the seconds.
            return Translate.DoTranslate(isToday ? "when_today" : "when_otherDay", new Dictionary<string, string?>
            {
                ["day"] = GetDate(hideYear: true),
                ["time"] = GetTime(parameter == 1),
            });
        }
    }

    /// <summary>Today, yesterday, else the date; looked at each minute, as days end.</summary>
    public sealed class TextFilterRelativeDate() : TextFilterDate(
        98, "RelativeDate", "Time/RelativeDate (with timestamp: Today,Yesterday,DD.MM.YY). Optionally displays time as well: Today,Yesterday,DD.MM.YY - HH:mm:ss",
        "1 = Hide second", "1 = show time as well", everyFrames: 3600)
    {
        public override string FilterInput(string? textToFilter, int parameter, int secondParameter, TextFilter? component)
        {
            PrepareFilter(textToFilter, component);
            // Counts days back from the day shown now: 0 is today, 1 is yesterday. Tomorrow gives
            // -1 and so is written as a date, like anything older than yesterday.
            var day = (DateTimeOperationsUtils.GetShownDay(GameHelper.GetTimestamp()) - Moment.Date).Days switch
            {
                0 => Translate.DoTranslate("allgemein.day+0"),
                1 => Translate.DoTranslate("allgemein.day-1"),
                _ => GetDate(parameter == 1),
            };
            // Raises the first letter only, as the translated words may begin with a small one. An
            // empty translation is passed through, since day[0] would throw on it.
            var text = day.Length == 0 ? day : char.ToUpper(day[0], CultureInfo.CurrentCulture) + day[1..];
            return secondParameter == 1 ? $"{text} - {GetTime(hideSec: false)}" : text;
        }
    }

    /// <summary>A number that was written for the wire, with whatever stands around it.</summary>
    public sealed class TextFilterDecimalMark() : InlineTextFilter(104, "DecimalMark", "Number/DecimalMark")
    {
        /// <summary>
        /// Nothing is parsed, so signs and units around the number survive: 12.5% becomes 12,5%
        /// where the comma is the decimal mark. Each dot in the text is replaced, not just the
        /// first.
        /// </summary>
        public override string FilterInput(string? textToFilter, int parameter, int secondParameter, TextFilter? component) =>
            (textToFilter ?? "").Replace(".", CultureInfo.CurrentCulture.NumberFormat.NumberDecimalSeparator, StringComparison.Ordinal);
    }

    public sealed class TextFilterTextLength() : InlineTextFilter(102, "TextLength", "Text/Length")
    {
        /// <summary>
        /// Counts UTF-16 units, not visible letters, so an emoji such as 😀 counts as 2. Null counts
        /// as 0.
        /// </summary>
        public override string FilterInput(string? textToFilter, int parameter, int secondParameter, TextFilter? component) =>
            (textToFilter?.Length ?? 0).ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>Beyond the eastern edge of the world begins its west.</summary>
    public sealed class TextFilterCoordinateFilter() : InlineTextFilter(103, "CoordinateFilter", "Game/CoordinateFilter")
    {
        public override string FilterInput(string? textToFilter, int parameter, int secondParameter, TextFilter? component)
        {
            // The result of the parsing is ignored on purpose: a text that is no number leaves 0,
            // which goes through the same wrapping as any other coordinate.
            _ = int.TryParse(textToFilter, NumberStyles.Integer, CultureInfo.InvariantCulture, out var coordinate);
            return MapIdUtility.SanitizeCoordinateToWorld(coordinate, 0).ToString(CultureInfo.InvariantCulture);
        }
    }
}

namespace DODezade.RADadedudevExtensions.NumberFilter
{
    /// <summary>99+ for everything above 99.</summary>
    public sealed class TextFilterMaxShowableValue() : InlineTextFilter(42, "MaxShowableValue", "Number/MaxShowableValue", "Max value")
    {
        /// <summary>
        /// With parameter 99 an input of 100 gives 99+, while 99 itself stays. Up to the limit the
        /// input comes back untouched, not rewritten as a number, so it can also be null.
        /// </summary>
        public override string? FilterInput(string? textToFilter, int parameter, int secondParameter, TextFilter? component) =>
            parameter < GetIntValue(textToFilter) ? parameter.ToString(CultureInfo.InvariantCulture) + "+" : textToFilter;
    }
}
