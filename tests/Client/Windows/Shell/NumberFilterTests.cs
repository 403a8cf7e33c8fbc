/*
 * Checks what stays in a number field after a key or a paste, and how numbers of troops are
 * shortened. A filter gets the new and the previous state of the field and returns the state that
 * is kept, so a refused key gives back the old text.
 */
using DODezade.UIComponents;
using Velmora.Screens.Kit;

namespace Velmora.Tests.Client.Shell;

public sealed class NumberFilterTests
{
    [Theory]
    [InlineData("12", "125", "125", "125")]
    [InlineData("0", "05", "5", "5")]
    [InlineData("7", "", "0", "0")]
    [InlineData("12", "12-", "12", "-12")]
    [InlineData("-12", "-12,", "-12", "12")]
    [InlineData("12", "12+", "12", "12")]
    [InlineData("-12", "-12+", "-12", "12")]
    [InlineData("0", "0-", "0", "-")]
    [InlineData("99999999999", "99999999999-", "99999999999", "99999999999")]
    [InlineData("12", "12x", "12", "12")]
    [InlineData("1", "1a b2", "1", "1")]
    [InlineData("0", "045", "45", "45")]
    [InlineData("0", "0-45", "0", "-45")]
    [InlineData("", "-", "", "-")]
    [InlineData("1234", "ab", "1234", "1234")]
    [InlineData("999999999", "9999999999", "999999999", "999999999")]
    public void What_stands_there_after_a_key(string before, string typed, string positive, string signed)
    {
        // The caret stands at the end and nothing is selected. The filter for positive numbers
        // ignores a sign, while the other one applies it to the whole number: "12-" becomes "-12",
        // and "-12+" becomes "12".
        var (was, now) = (new EditState(before, before.Length, before.Length), new EditState(typed, typed.Length, typed.Length));
        Assert.Equal(positive, new PositiveNumberFilter().ProcessTextEditUpdate(now, was).Text);
        Assert.Equal(signed, new NegativeNumberFilter().ProcessTextEditUpdate(now, was).Text);
    }

    /// <summary>As it is after a tap into the field, or Tab.</summary>
    [Theory]
    [InlineData("-18", "14", "14")]
    [InlineData("8", "-14", "-14")]
    [InlineData("120", "5", "5")]
    [InlineData("8", "\u221214", "-14")]
    public void What_is_typed_takes_the_place_of_what_is_selected(string before, string typed, string after)
    {
        // Everything is selected, so the first key replaces it. A minus typed over "8" therefore
        // begins a new number and does not make it "-8".
        var now = new EditState(before, 0, before.Length);
        foreach (var letter in typed)
            now = new NegativeNumberFilter().ProcessTextEditUpdate(now.Insert(letter.ToString()), now);
        Assert.Equal(after, now.Text);
    }

    /// <summary>As it stands everywhere in the game.</summary>
    [Fact]
    public void A_place_of_the_map_can_be_pasted()
    {
        var field = new EditState("0", 0, 1);
        // The map writes a real minus sign (U+2212). The filter turns it into the plain hyphen,
        // also when the text comes in one piece.
        Assert.Equal("-14", new NegativeNumberFilter().ProcessTextEditUpdate(field.Insert("\u221214"), field).Text);
    }

    /// <summary>
    /// Up to 99,999 a number is written in full. 999,999 would round to 1000 thousands and
    /// therefore moves on to "1m".
    /// </summary>
    [Theory]
    [InlineData(99_999, "99999")]
    [InlineData(123_456, "123.5k")]
    [InlineData(999_999, "1m")]
    [InlineData(12_345_678, "12.3m")]
    public void A_number_of_troops_has_room_in_its_column(int troops, string written) => Assert.Equal(written, TroopNumber.Write(troops));
}
