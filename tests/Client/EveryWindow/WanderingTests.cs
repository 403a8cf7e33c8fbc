using System.Numerics;
using Velmora.Screens.Shell;

namespace Velmora.Tests.Client;

/// <summary>Somebody taps, drags and types wherever he likes. Whatever he finds must bear it.</summary>
public sealed class WanderingTests
{
    private const int Steps = 500;

    [Theory]
    [InlineData(1, true, "en-US")]
    [InlineData(2, false, "de-DE")]
    public void Nothing_fails_or_shows_an_unfinished_text(int seed, bool isGrown, string language)
    {
        using var world = HeadlessGame.MakeWorld(new() { IsGrown = isGrown, Size = 101 });
        using var client = new HeadlessClient(language: language, world: world);
        var random = new Random(seed);
        var way = new List<string>();
        // He may also log out.
        for (var step = 0; step < Steps && Scenes.Active?.Name == GameScenes.Main; step++)
        {
            way.Add(GoOn(client.Program, random));
            client.Run(seconds: step % 4 == 0 ? 1.5 : 0.3);
            var unfinished = Labels().Select(static label => label.Text).FirstOrDefault(static text => text.Contains("!!", StringComparison.Ordinal) || text.Contains('{') || text.Contains("NaN", StringComparison.Ordinal));
            Assert.True(
                client.Program.Errors.Count == 0 && unfinished is null,
                $"{string.Join(", ", way.TakeLast(8))}: {client.Program.Errors.FirstOrDefault()}{unfinished}");
        }
    }

    private static List<Label> Labels() =>
        [.. Canvas.All.SelectMany(static canvas => canvas.Node.GetInChildren<Label>()).Where(static label => label.Text.Length > 0 && label.Node.Active)];

    private static string GoOn(Headless program, Random random)
    {
        var place = new Vector2(random.Next((int)Screen.Width), random.Next((int)Screen.Height));
        switch (random.Next(16))
        {
            case 0:
                program.Press(Key.Escape);
                return "Escape";
            case 1:
                program.Drag(place, place + new Vector2(random.Next(-300, 300), random.Next(-300, 300)), frames: 20);
                return $"drag {place}";
            case 2:
                program.Wheel(place, random.Next(-4, 5));
                return $"wheel {place}";
            case 3:
                program.RightClick(place);
                return $"right click {place}";
            case 4:
                program.Type($"{random.Next(400)}");
                return "type";
            case 5:
                program.Press(Key.D1 + random.Next(3));
                return "another view";
            case < 9:
                program.Tap(place);
                return $"tap {place}";
            default:
                var labels = Labels();
                var label = labels[random.Next(labels.Count)];
                var text = label.Text;
                program.Tap(label.Box.WorldRect.Center);
                return $"tap \"{text}\"";
        }
    }
}
