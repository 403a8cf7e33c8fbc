/*
 * Feeds written sequences of presses and releases to one ButtonEchoes, in order, and compares the
 * steps it lets through with those expected.
 */
using System.Globalization;
using Velmora.Engine;

namespace Velmora.Tests.Engine.Hosting;

public sealed class ButtonEchoesTests
{
    // "+12" is a press after 12 ms, "-" a release; a press of the right button is in brackets.
    [Theory]
    [InlineData("+100 -101 +102 -103 +800 -801 +801 -802", "+100 -101 +800 -801")]
    [InlineData("+100 -101 +131 -132 +800 -801", "+100 -101 +800 -801")]
    [InlineData("+100 -160 +210 -270 +320 -380", "+100 -160 +210 -270 +320 -380")]
    [InlineData("+100 -101 (+105) (-106)", "+100 -101 (+105) (-106)")]
    public void One_press_that_is_told_twice_is_one_press(string told, string heard)
    {
        var echoes = new ButtonEchoes();
        // Where asks step by step while Join reads, so the echoes see the steps in order. A press
        // 30 ms after a release is dropped with its own release, one after 50 ms counts, and the
        // right button is judged apart from the left.
        Assert.Equal(heard, string.Join(' ', told.Split(' ').Where(IsMeant)));

        bool IsMeant(string step) =>
            !echoes.IsEcho(step[0] == '(' ? 3 : 1, step.Contains('+'), int.Parse(step.Trim('(', ')', '+', '-'), CultureInfo.InvariantCulture) / 1000.0);
    }
}
