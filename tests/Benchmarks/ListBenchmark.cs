/*
 * Measures moving lists in two ways. Run first compares a frame of the engine's list with similar
 * rows drawn directly by Skia in DrawPlainly. CompareLazyRows then opens and scrolls lists of 20,
 * 200 and 1000 rows, once with all rows filled and once with rows that are filled when seen. Each
 * variant there gets a program of its own, while the temporary view folder is shared by both.
 */
using System.IO;
using SkiaSharp;
using Velmora.Framework;
using Velmora.Screens.Kit;

namespace Velmora.Tests.Benchmarks;

/// <summary>A list of 200 rows with pictures and shadows that moves in every frame.</summary>
internal static class ListBenchmark
{
    /// <summary>
    /// The pitch of the plain rows: a card of 68 and a gap of 10.
    /// </summary>
    private const float RowHeight = 78;

    public static void Run()
    {
        ScrollView? list = null;
        using var program = new OpenProgram(scene =>
        {
            var root = new Node("list");
            root.Add<Canvas>();
            root.Add<Panel>().Look = new() { Fill = new(0xFFF5ECDA) };
            root.Add<Column>().AlignY = Align.Stretch;
            list = EngineScreen.AddList(root, rows: 200);
            root.EnterScene(scene);
        });
        var way = 0;
        var engine = Measure.Milliseconds(300, () =>
        {
            list!.Scrolled = ++way * 7 % 12000;
            program.Frame();
        });
        // The rows repeat every 78, so a shift of 0 to 77 is enough to look like endless
        // scrolling.
        var plain = Measure.Milliseconds(60, () => DrawPlainly(program.Canvas, ++way * 7 % (int)RowHeight));
        Measure.Tell("list: one frame of a moving list of 200 rows", $"{engine:0.00} ms");
        // Above 1, the engine is faster than the plain drawing.
        Measure.Tell("list: the same shapes drawn by Skia, one by one", $"{plain:0.00} ms, {plain / engine:0.0} times as long");
        foreach (var rows in (int[])[20, 200, 1000])
            CompareLazyRows(rows);
    }

    /// <summary>Opening a page, and moving it: with all its rows filled, and with those that are seen.</summary>
    private static void CompareLazyRows(int rows)
    {
        // Both variants use this same row, one inline and one through the file lazy-content.xml,
        // so that only the way of filling differs.
        const string Content = """
            <ListRow>
              <Seal symbol="barracks-tent" level="8" />
              <Titles title="Barracks" second="Level 9" />
              <Amount type="crop" value="2400" />
            </ListRow>
            """;
        var folder = Directory.CreateTempSubdirectory("velmora").FullName;
        Directory.CreateSymbolicLink(Path.Combine(folder, "game"), ViewLibrary.Folder);
        File.WriteAllText(Path.Combine(folder, "lazy-content.xml"), Content);
        var whole = $"""<ScrollView><Column gap="8"><Repeat count="{rows}" forceRenderLargeAmounts="true">{Content}</Repeat></Column></ScrollView>""";
        // minHeight gives a row its place while it is still empty; without it the unfilled rows
        // would add almost nothing to the length of the page.
        var lazy = $"""
            <ScrollView with="LazyRenderingParent"><Column gap="8"><Repeat count="{rows}" forceRenderLargeAmounts="true">
              <Column controller="LazyRenderingObject" instantiationType="SingleBlueprint" singleBlueprint="lazy-content" minHeight="72" />
            </Repeat></Column></ScrollView>
            """;
        foreach (var (name, view) in ((string, string)[])[("all filled", whole), ("filled when seen", lazy)])
        {
            Node? canvas = null;
            using var program = new OpenProgram(scene =>
            {
                canvas = new Node("canvas");
                canvas.Add<GameHelper>().frameworkConfig = new();
                canvas.Add<Canvas>();
                canvas.Add<Column>().AlignY = Align.Stretch;
                canvas.EnterScene(scene);
                KitScreens.Names.ToString();
            });
            // Must come before MakeFrom, as the lazy rows look up "lazy-content" by its name.
            ViewLibrary.Folder = folder;
            Node? list = null;
            // Rows far below come in later frames.
            var opening = Enumerable.Range(0, Measure.Rounds).Select(_ =>
            {
                // The old view goes in a frame of its own, so that its removal isn't counted in
                // the next opening.
                list?.Destroy();
                program.Frame();
                var first = Measure.Once(() =>
                {
                    list = ViewLibrary.MakeFrom(view, canvas!);
                    program.Frame();
                });
                // Each round covers 301 frames: the first, which includes making the view, and 300
                // after it. A variant that puts off its work therefore still pays for it in the
                // sum. The round with the middle sum is taken, and its longest frame comes from
                // that same round.
                var frames = Enumerable.Range(0, 300).Select(_ => Measure.Once(() => program.Frame())).Append(first).ToArray();
                return (Longest: frames.Max(), Sum: frames.Sum());
            }).OrderBy(static round => round.Sum).ElementAt(Measure.Rounds / 2);
            // Sorting runs every round before one is picked, so list is now the view of the last
            // round.
            var (page, way) = (list!.Get<ScrollView>()!, 0);
            var moving = Measure.Milliseconds(200, () =>
            {
                // A lazy row takes at least 72 and a gap of 8, so rows * 40 stays within about the
                // upper half: for 20 rows, 800 of nearly 1600.
                page.Scrolled = ++way * 7 % (rows * 40);
                program.Frame();
            });
            Measure.Tell($"list: {rows} rows, {name}", $"opening takes {opening.Sum:0} ms, its longest frame {opening.Longest:0.0}; one frame while they move {moving:0.00}; height {page.Content!.Height:0}");
        }
        // Deletes the link "game" itself, not the view folder it points to.
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Twelve rows as they come: shadow, lip, ground, border, seal, symbol and three texts.</summary>
    private static void DrawPlainly(SKCanvas canvas, int shift)
    {
        canvas.Clear(new(0xFFF5ECDA));
        // One paint serves all shapes, so each step must undo what the next one shouldn't inherit.
        using var paint = new SKPaint { IsAntialias = true };
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 6);
        using var bold = new SKFont(Fonts.Get(TextFace.Text, 700), 19);
        using var normal = new SKFont(Fonts.Get(TextFace.Text), 16);
        var symbol = Picture.Get("symbols/wheat");
        // The thirteenth row closes the gap at the bottom: at a shift of 77 the first card has
        // left at the top, and the last begins at 859.
        for (var i = 0; i < 13; i++)
        {
            var card = SKRect.Create(14, (i * RowHeight) - shift, 572, 68);
            paint.MaskFilter = blur;
            Round(card, 6, new(0x14503719));
            // Only the shadow is blurred; the lip and the ground need sharp edges.
            paint.MaskFilter = null;
            Round(card, 3, new(0xFFD9C8A6));
            using (var ground = SKShader.CreateLinearGradient(new(0, card.Top), new(0, card.Bottom), [new(0xFFFFFEFA), new(0xFFFCF6E8)], SKShaderTileMode.Clamp))
            {
                // With a shader, only the alpha of the colour counts, so opaque white shows the
                // gradient at full strength. The oval of the seal below still relies on it.
                paint.Shader = ground;
                Round(card, 0, SKColors.White);
            }
            var seal = SKRect.Create(card.Left + 12, card.Top + 9, 50, 50);
            using (var clay = SKShader.CreateRadialGradient(new(seal.Left + 17, seal.Top + 12), 35, [new(0xFFF0A076), new(0xFFCB5B33)], SKShaderTileMode.Clamp))
            {
                paint.Shader = clay;
                canvas.DrawOval(seal, paint);
            }
            // Otherwise the borders would be stroked with the gradient of the seal.
            paint.Shader = null;
            (paint.Style, paint.StrokeWidth, paint.Color) = (SKPaintStyle.Stroke, 2, new(0xFF7E2F14));
            canvas.DrawOval(seal, paint);
            (paint.StrokeWidth, paint.Color) = (1.5f, new(0xFFD8C6A3));
            canvas.DrawRoundRect(card, 16, 16, paint);
            // Back to filling, or the texts and the next row would be drawn as outlines.
            paint.Style = SKPaintStyle.Fill;
            symbol.Paint(canvas, SKRect.Inflate(seal, -10, -10), new(0xFF2A150C));
            paint.Color = new(0xFF2A211B);
            canvas.DrawText("Village 17", card.Left + 74, card.Top + 28, SKTextAlign.Left, bold, paint);
            canvas.DrawText("(112|208)", card.Left + 74, card.Top + 50, SKTextAlign.Left, normal, paint);
            canvas.DrawText("5,072", card.Right - 66, card.Top + 40, SKTextAlign.Left, bold, paint);
        }

        // SKRect is a struct, so Offset moves only this copy and the caller's card stays where it
        // is.
        void Round(SKRect card, float down, SKColor color)
        {
            card.Offset(0, down);
            paint.Color = color;
            canvas.DrawRoundRect(card, 16, 16, paint);
        }
    }
}
