using Velmora.Engine;

namespace Velmora.Pictures;

/// <summary>
/// Brings pictures beside the game, the last one asked for first: that is what the player looks at. What lies in a file never
/// waits for what must be drawn.
/// </summary>
internal sealed class Baker
{
    private const int Workers = 2;

    private readonly PictureFolder kept;
    private readonly Pile toFind = new(), toDraw = new();
    private volatile bool isStopped;

    /// <param name="kept">Where finished pictures are kept.</param>
    public Baker(PictureFolder kept)
    {
        this.kept = kept;
        for (var i = 0; i < Workers; i++)
        {
            Workshop.Start("picture files", () => Work(toFind, Fetch), isPatient: false);
            Workshop.Start("baker", () => Work(toDraw, Draw));
        }
    }

    public Shelf Shelf { get; } = new();

    public void Order(Order order)
    {
        Outside.Enter();
        Pass(order, toFind);
    }

    /// <summary>What is under way is finished but no longer handed out.</summary>
    public void Stop()
    {
        isStopped = true;
        for (var left = toFind.Close() + toDraw.Close(); left > 0; left--)
            Outside.Leave();
    }

    private void Fetch(Order order)
    {
        var shipped = FirstPictures.Shipped;
        if ((shipped.Find(order.Name, order.Width) ?? kept.Find(order.Key, order.Width)) is { } image)
        {
            Finish(order, image);
            return;
        }
        if ((shipped.FindSmaller(order.Name, order.Width) ?? kept.FindSmaller(order.Key, order.Width)) is { } smaller)
            HandOut(() => order.Done(smaller.Width, smaller));
        else
            HandOut(order.Delayed);
        Pass(order, toDraw);
    }

    private void Draw(Order order)
    {
        var bitmap = order.Recipe.Draw(order.Width / order.Recipe.Size.Width);
        kept.Keep(order.Key, order.Width, bitmap);
        bitmap.SetImmutable();
        Finish(order, SKImage.FromBitmap(bitmap));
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
