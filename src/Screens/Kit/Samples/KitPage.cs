using System.IO;
using System.Text.RegularExpressions;
using SkiaSharp;
using Velmora.Framework;

namespace Velmora.Screens.Kit;

/// <summary>A page of documentation whose examples are real: each one that follows a picture is drawn into that picture.</summary>
public static partial class KitPage
{
    private const float Scale = 1.5f;
    private const float Margin = 16;

    public sealed record Example(string Picture, string View)
    {
        /// <summary>A whole window fills its screen; parts stand on a page.</summary>
        public bool IsWindow => View.StartsWith("<View", StringComparison.Ordinal);
    }

    public static IReadOnlyList<Example> Read(string page) =>
        [.. Examples().Matches(File.ReadAllText(page)).Select(static match => new Example(match.Groups[1].Value, match.Groups[2].Value.Trim()))];

    /// <summary>Puts an example on a canvas, with something behind its braces.</summary>
    public static Node Open(Example example, Node canvas) => ViewLibrary.MakeFrom(
        example.IsWindow ? example.View : $"<Column controller=\"KitSample\" gap=\"14\" padding=\"{Margin}\">{example.View}</Column>", canvas);

    /// <summary>Returns the number of errors that were logged. The caller prepares what the examples need besides the kit.</summary>
    public static int Draw(string page, Action prepare)
    {
        var errors = 0;
        foreach (var example in Read(page))
        {
            using var program = new Headless(scale: Scale);
            prepare();
            var canvas = new Node("canvas");
            canvas.Add<GameHelper>().frameworkConfig = new();
            canvas.Add<Canvas>();
            canvas.Add<Panel>().Look = new() { Fill = Palette.Page };
            canvas.EnterScene(Scenes.Lasting);
            KitScreens.LoadTexts();
            var view = Open(example, canvas);
            KitScreens.ShowStates(view);
            program.Run(seconds: 0.4);
            using var screen = program.Picture();
            var height = example.IsWindow ? Screen.Height : view.Get<Box>()!.GetPreferredHeight(Screen.Width);
            using var part = screen.Subset(new(0, 0, screen.Width, (int)(height * Scale)));
            using var data = part.Encode(SKEncodedImageFormat.Png, 100);
            var path = Path.Combine(Path.GetDirectoryName(page)!, example.Picture);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllBytes(path, data.ToArray());
            errors += program.Errors.Count;
        }

        return errors;
    }

    [GeneratedRegex(@"!\[[^\]]*\]\(([^)]+\.png)\)\s+```xml\n(.*?)```", RegexOptions.Singleline)]
    private static partial Regex Examples();
}
