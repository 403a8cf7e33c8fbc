using System.Threading;
using Velmora.Engine;

namespace Velmora.Pictures;

/// <summary>
/// Brings pictures beside the game. What lies in a file comes in the order in which it was asked for, and never waits for what must
/// be drawn. Of that, the last one comes first: it is what the player looks at.
/// </summary>
/// <param name="kept">Where finished pictures are kept.</param>
internal sealed class Baker(PictureFolder kept)
{
    private const int Readers = 4;
    private const int Painters = 2;
    private const long MostKept = 96 << 20;

    private readonly Lock hand = new();
    private readonly Pile toFind = new(isLastFirst: false), toDraw = new(isLastFirst: true);
    private bool isOpen;
    private volatile bool isStopped;

    public Shelf Shelf { get; } = new();

    /// <summary>The first order brings the workers in: until then the program has better things to do.</summary>
    public void Order(Order order)
    {
        if (!isOpen)
            Open();
        Outside.Enter();
        Pass(order, toFind);
    }

    /// <summary>What is under way is finished but no longer handed out.</summary>
    public void Stop()
    {
        isStopped = true;
        Findings.Forgetting -= Shelf.KeepLastSizes;
        for (var left = toFind.Close() + toDraw.Close(); left > 0; left--)
            Outside.Leave();
    }

    private void Open()
    {
        isOpen = true;
        Findings.Forgetting += Shelf.KeepLastSizes;
        for (var i = 0; i < Readers; i++)
            Workshop.Start("picture files", () => Work(toFind, Fetch), isPatient: false);
        for (var i = 0; i < Painters; i++)
            Workshop.Start("baker", () => Work(toDraw, DrawInTurn));
        Workshop.Start("old pictures", kept.Tidy);
    }

    private void Fetch(Order order)
    {
        var (shipped, file) = (FirstPictures.Shipped, FirstPictures.FileNameOf(order.Name));
        if ((shipped.Find(file, order.Width) ?? kept.Find(order.Key, order.Width)) is { } image)
        {
            Finish(order, image);
            return;
        }
        if ((shipped.FindSmaller(file, order.Width) ?? kept.FindSmaller(order.Key, order.Width)) is { } smaller)
            HandOut(() => order.Done(smaller.Width, smaller));
        else
            HandOut(order.Delayed);
        Pass(order, toDraw);
    }

    /// <summary>While the player's hand is on the screen, one painter at a time is enough.</summary>
    private void DrawInTurn(Order order)
    {
        if (InputState.Touches.Count == 0)
        {
            Draw(order);
            return;
        }
        lock (hand)
            Draw(order);
    }

    private void Draw(Order order)
    {
        var bitmap = order.Recipe.Draw(order.Width / order.Recipe.Size.Width);
        kept.Keep(order.Key, order.Width, bitmap);
        Finish(order, PictureFolder.ToImage(bitmap));
        if (toDraw.IsEmpty)
            GiveBack();
        else if (GC.GetTotalMemory(forceFullCollection: false) > MostKept)
            // The next picture takes the room of this one.
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }

    /// <summary>Models are large, and nobody needs them again. Their room goes back at once if it is worth standing still for some hundredths of a second.</summary>
    private static void GiveBack()
    {
        var isWorthIt = GC.GetGCMemoryInfo().TotalCommittedBytes > MostKept && InputState.Touches.Count == 0;
        GC.Collect(GC.MaxGeneration, isWorthIt ? GCCollectionMode.Aggressive : GCCollectionMode.Forced, isWorthIt, isWorthIt);
    }

    private void Finish(Order order, SKImage image)
    {
        HandOut(() => order.Done(order.Width, image));
        Outside.Leave();
    }

    private void HandOut(Action action) => Later.NextFrame(() =>
    {
        if (!isStopped)
            action();
    });

    private static void Pass(Order order, Pile pile)
    {
        if (!pile.Add(order))
            Outside.Leave();
    }

    private static void Work(Pile pile, Action<Order> work)
    {
        while (pile.Take() is { } order)
        {
            try
            {
                work(order);
            }
            catch (Exception exception)
            {
                Log.Exception(exception, $"Picture \"{order.Name}\"");
                Outside.Leave();
            }
        }
    }
}
