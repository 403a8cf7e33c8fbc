/*
 * Moves the process between time zones through the variable TZ and checks that MachineTime follows
 * once focus returns.
 */
using Velmora.Engine;

namespace Velmora.Tests.Engine.Hosting;

public sealed class TimeZoneTests
{
    [Fact]
    public void A_device_that_has_travelled_tells_the_time_of_the_place_when_the_player_comes_back()
    {
        var time = new MachineTime();
        var home = Environment.GetEnvironmentVariable("TZ");
        try
        {
            // Neither place has summer time, so +9 and -7 hold on any day of the year.
            GoTo("Asia/Tokyo");
            Assert.Equal(9, time.Now.Offset.TotalHours);
            GoTo("America/Phoenix");
            Assert.Equal(-7, time.Now.Offset.TotalHours);
        }
        finally
        {
            GoTo(home);
        }
    }

    private static void GoTo(string? zone)
    {
        // Null, where TZ was not set before, removes the variable again. Losing and regaining
        // focus stands for the player's return.
        Environment.SetEnvironmentVariable("TZ", zone);
        InputState.ReportFocus(false);
        InputState.ReportFocus(true);
    }
}
