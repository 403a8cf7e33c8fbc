/*
 * Checks the light of day and night, once as a number in the controller and once as brightness
 * measured in drawn pictures. The second test forces the mode, takes a picture every tenth of a
 * second and compares neighbouring ones, so a sudden jump shows as well as a wrong end.
 */
using DODezade.VillageView;
using SkiaSharp;

namespace Velmora.Tests.Client.Main;

public sealed class NightTests
{
    private static readonly SKRectI Middle = new(100, 250, 500, 750);

    [Fact]
    public void Whoever_wakes_his_device_sees_the_light_of_that_hour()
    {
        using var client = new HeadlessClient();
        var light = ViewModel.GetInstanceOf<DayNightController>()!;
        foreach (var (hour, percent) in new[] { (23, 0f), (12, 1f) })
        {
            // Aims at the hour on the following day, so the clock goes forward at any time of day:
            // at 15:00, hour 23 is a shift of 32 hours.
            client.Program.ShiftClock(Clock.Now.Date.AddDays(1).AddHours(hour) - Clock.Now.DateTime);
            client.Run(seconds: 0.1);
            Assert.Equal(percent, light.dayPercent);
        }
    }

    /// <summary>Parts of the map are drawn anew one after another, which nobody may see while the light changes.</summary>
    [Fact]
    public void Night_comes_evenly_over_every_view_and_goes_again()
    {
        using var client = new HeadlessClient(drawsWorld: true);
        var (scenes, hours) = (StageServiceProvider.Get<ISceneService>(), ViewModel.GetInstanceOf<DayNightController>()!);
        // The empty action stands for the view in which the client starts.
        foreach (var show in new Action[] { () => { }, () => scenes.SwitchToResourcesView(), () => scenes.SwitchToMapView(OwnVillage.GetCurrent()!.x, OwnVillage.GetCurrent()!.y) })
        {
            show();
            client.Run(seconds: 3);
            var day = Brightness();
            var dusk = Turn(isNight: true);
            Assert.InRange(dusk[^1], day * 0.4f, day * 0.7f);
            // Each step may darken by up to a tenth of the day's brightness and brighten by no
            // more than a fiftieth; dawn below mirrors this.
            Assert.All(dusk.Zip(dusk.Skip(1)), pair => Assert.InRange(pair.Second - pair.First, day * -0.1f, day * 0.02f));
            var dawn = Turn(isNight: false);
            Assert.Equal(day, dawn[^1], day * 0.01f);
            Assert.All(dawn.Zip(dawn.Skip(1)), pair => Assert.InRange(pair.Second - pair.First, day * -0.02f, day * 0.1f));
        }

        List<float> Turn(bool isNight)
        {
            hours.ForceDayNightMode(isNight);
            var seen = new List<float>();
            for (var i = 0; i < 30; i++)
            {
                client.Run(seconds: 0.1);
                seen.Add(Brightness());
            }

            return seen;
        }

        float Brightness()
        {
            using var picture = client.Program.Picture();
            using var pixels = SKBitmap.FromImage(picture);
            var sum = 0L;
            // Takes every fourth pixel both ways, 100 by 125 points. The divisor below counts the
            // same points, so the result runs from 0 for black to 1 for white; a new step has to
            // change both.
            for (var x = Middle.Left; x < Middle.Right; x += 4)
            {
                for (var y = Middle.Top; y < Middle.Bottom; y += 4)
                {
                    var color = pixels.GetPixel(x, y);
                    sum += color.Red + color.Green + color.Blue;
                }
            }

            return sum / (255f * 3 * (Middle.Width / 4) * (Middle.Height / 4));
        }
    }
}
