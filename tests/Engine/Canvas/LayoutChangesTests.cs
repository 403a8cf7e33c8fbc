/*
 * Random but repeatable edits to a tree of nodes check that partial updates end up where a full
 * update would. Change edits the structure and layout values, and Disguise edits looks such as
 * opacity, clipping, rotation and scale. The first test compares the boxes with those of a fresh
 * copy, the second compares a picture patched step by step with one drawn whole. Both keep a list
 * of nodes whose first entry is the top, which Change neither hides, moves to another parent nor
 * destroys, so there is something to pick from at each step.
 */
using SkiaSharp;
using Velmora.Engine;

namespace Velmora.Tests.Engine;

public sealed class LayoutChangesTests : IDisposable
{
    private readonly Stand stand = new();

    public void Dispose() => stand.Dispose();

    /// <summary>Whatever was changed in whatever order, the result is the same as if it had been put together like this at once.</summary>
    [Fact]
    public void Only_what_changed_is_laid_out_again_and_nothing_is_forgotten()
    {
        for (var seed = 0; seed < 40; seed++)
        {
            // The seed fixes the whole run, so the seed and step in a failure message are enough
            // to repeat it. Adding, removing or reordering a call to random changes all that
            // follows it in the run.
            var random = new Random(seed);
            var top = new Node("top", stand.Root);
            top.Add<Box>();
            var nodes = new List<Node> { top };
            for (var step = 0; step < 150; step++)
            {
                Change(random, nodes);
                // Comparing in about one step of three lets several changes pile up before the
                // places are read, so combinations are tested as well as single changes.
                if (random.Next(3) == 0)
                    Compare(top, $"seed {seed}, step {step}");
            }
            top.DestroyNow();
        }
    }

    /// <summary>Wherever something moved, faded or went away, the rest of the picture is still right.</summary>
    [Fact]
    public void Only_what_changed_is_drawn_again_and_no_trace_of_it_stays()
    {
        var camera = new Node("camera");
        camera.Add<Camera>();
        camera.EnterScene(stand.Scene);
        var land = new Node("land");
        var tile = land.Add<Tile>();
        (tile.Size, tile.Color) = (new(4, 7), SKColors.Green);
        land.EnterScene(stand.Scene);
        var front = new Node("front");
        front.Add<Canvas>().Order = 1;
        stand.Add("badge", front, 70, 50, SKColors.Orange);
        front.EnterScene(stand.Scene);
        // This bitmap is kept through all steps and seeds and is not cleared in between. Whatever
        // DrawChanges fails to paint over stays in it and shows up in a later comparison.
        using var kept = new SKBitmap(600, 960);
        using var surface = new SKCanvas(kept);
        for (var seed = 0; seed < 6; seed++)
        {
            var random = new Random(seed);
            var top = new Node("top", stand.Root);
            top.Add<Box>().Stretch(60);
            var nodes = new List<Node> { top };
            for (var step = 0; step < 100; step++)
            {
                // Now and then only the world moves behind it all, or both.
                var isWorldMoving = step / 10 % 2 == 0;
                if (isWorldMoving)
                    camera.Position = new(random.Next(-9, 9) / 9f, random.Next(-9, 9) / 9f, 0);
                // The world moves in steps 0 to 9, rests in 10 to 19, and so on. While it rests
                // the nodes change at each step, and while it moves in about one step of four, so
                // both kinds of change also occur alone.
                if (!isWorldMoving || random.Next(4) == 0)
                {
                    Change(random, nodes);
                    // Change may just have destroyed the node picked here, because destroyed nodes
                    // leave the list at the start of the next Change. Disguise therefore checks
                    // for that itself.
                    Disguise(random, nodes[random.Next(nodes.Count)]);
                }

                Screen.DrawChanges(surface);
                // The changes are drawn at each step, but the costly whole picture is made at
                // steps 0, 9, 18 and so on up to 99. Nine against stretches of ten makes the
                // checks fall into moving and resting stretches alike.
                if (step % 9 != 0)
                    continue;
                using var whole = stand.Draw();
                var wrong = CountWrong(kept, whole);
                // The limit of 30 is small against the 600 x 960 x 4 byte values of the picture: a
                // forgotten patch of a few plainly wrong pixels already exceeds it.
                Assert.True(wrong < 30, $"seed {seed}, step {step}: {wrong} wrong values");
            }
            // The next seed goes on with the same bitmap, so its first DrawChanges also has to
            // wipe out what this tree left behind.
            top.DestroyNow();
        }

        front.DestroyNow();
        camera.DestroyNow();
        land.DestroyNow();
    }

    private static void Disguise(Random random, Node node)
    {
        if (node.IsDestroyed)
            return;
        // Results 6 and 7 have no case, and 5 has none for a node without Words, so some calls
        // leave the looks as they are.
        switch (random.Next(8))
        {
            case 0:
                node.GetOrAdd<OpacityGroup>().Alpha = random.Next(5) / 4f;
                break;
            case 1:
                node.GetOrAdd<Clip>().Enabled = random.Next(2) == 0;
                break;
            case 2:
                node.Angles = new(0, 0, random.Next(4) * 25);
                break;
            case 3:
                node.Scale = new(random.Next(1, 4) / 2f);
                break;
            case 4:
                node.Position += new System.Numerics.Vector3(random.Next(-60, 60), random.Next(-60, 60), 0);
                break;
            case 5 when node.Get<Words>() is { } words:
                // The mask sets the top byte, which is alpha in an SKColor, so the random colour
                // is opaque.
                words.Color = new((uint)random.Next() | 0xFF000000);
                break;
        }
    }

    /// <summary>How many values are plainly wrong. Soft edges of turned shapes come out a little differently in parts.</summary>
    private static int CountWrong(SKBitmap one, SKBitmap other)
    {
        // These are single colour bytes, not pixels, so one wrong pixel can count up to four
        // times. Both bitmaps need the same size and format, since one index runs through both.
        var left = one.GetPixelSpan();
        var right = other.GetPixelSpan();
        var count = 0;
        for (var i = 0; i < left.Length; i++)
        {
            // Bytes are widened to int before the subtraction, so it can't wrap around. 200
            // against 140 differs by 60 and passes, 200 against 130 differs by 70 and counts.
            if (Math.Abs(left[i] - right[i]) > 64)
                count++;
        }
        return count;
    }

    private static void Change(Random random, List<Node> nodes)
    {
        nodes.RemoveAll(static node => node.IsDestroyed);
        var node = nodes[random.Next(nodes.Count)];
        var box = node.Get<Box>()!;
        // With fewer than 12 nodes the result is 0 to 2, which adds a child, so the tree first
        // grows to 12. From then on all 13 results are possible, and the tree grows again whenever
        // destroying has brought it below that.
        switch (random.Next(nodes.Count < 12 ? 3 : 13))
        {
            case 0 or 1 or 2:
                var child = new Node($"{nodes.Count}", node);
                child.Add<Words>().Letters = random.Next(1, 90);
                nodes.Add(child);
                break;
            case 3:
                // The old layout goes first, so that a node doesn't end up with two layouts
                // placing the same children.
                node.Get<Layout>()?.DestroyNow();
                Layout layout = random.Next(4) switch { 0 => node.Add<Row>(), 1 => node.Add<Column>(), 2 => node.Add<Grid>(), _ => node.Add<Flow>() };
                (layout.Gap, layout.Padding) = (random.Next(9), random.Next(9));
                (layout.AlignX, layout.AlignY) = ((Align)random.Next(4), (Align)random.Next(4));
                break;
            case 4 when node.Get<Words>() is { } words:
                words.Letters = random.Next(1, 90);
                break;
            case 5:
                // For the top the right side is true whatever its state, so it stays active. Any
                // other node is switched over.
                node.ActiveSelf = !node.ActiveSelf || nodes[0] == node;
                break;
            case 6:
                var element = node.GetOrAdd<LayoutElement>();
                (element.MinHeight, element.FlexibleWidth, element.Ignore) = (random.Next(-1, 40), random.Next(-1, 2), random.Next(5) == 0);
                break;
            case 7:
                box.Width = random.Next(10, 300);
                break;
            case 8:
                (box.AnchorMin, box.AnchorMax) = (new(random.Next(3) / 4f), new(1));
                (box.FitWidth, box.FitHeight) = (random.Next(4) == 0, random.Next(4) == 0);
                break;
            case 9:
                box.Offset = new(random.Next(9), random.Next(9));
                break;
            case 10:
                var parent = nodes[random.Next(nodes.Count)];
                // Walks from the new parent up to the root and gives up if it meets the node
                // itself. Otherwise a node could be hung below its own child and the tree would
                // become a ring.
                for (var above = parent; above is not null; above = above.Parent)
                {
                    if (above == node)
                        return;
                }
                if (node != nodes[0])
                    node.SetParent(parent);
                break;
            case 11 when node != nodes[0] && node.Children.Count < 3:
                node.DestroyNow();
                break;
            case 12:
                // The index can lie beyond the last sibling, as no count is checked here.
                node.SiblingIndex = random.Next(4);
                break;
        }
    }

    private void Compare(Node top, string when)
    {
        // The copy is laid out from nothing and so gives the wanted places. It stands beside the
        // tree under the same root, which has no layout here, so neither pushes the other away.
        var anew = top.Copy(stand.Root);
        var (now, wanted) = (top.GetInChildren<Box>().ToArray(), anew.GetInChildren<Box>().ToArray());
        for (var i = 0; i < now.Length; i++)
        {
            var (here, there) = (now[i].WorldRect, wanted[i].WorldRect);
            // The four differences are added up, so 0.1 is the limit for the box as a whole and
            // leaves room for rounding alone.
            Assert.True(
                MathF.Abs(here.X - there.X) + MathF.Abs(here.Y - there.Y) + MathF.Abs(here.Width - there.Width) + MathF.Abs(here.Height - there.Height) < 0.1f,
                $"{when}: {now[i].Node.Path} is at {here}, but should be at {there}");
        }
        anew.DestroyNow();
    }
}
