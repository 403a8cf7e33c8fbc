using System.Threading;
using Velmora.Engine;

namespace Velmora.Pictures;

/// <summary>An order for a picture of so many pixels across; <paramref name="Done"/> is called on the main thread.</summary>
internal sealed record Order(string Name, Recipe Recipe, int Width, Action<SKImage> Done);

/// <summary>Makes pictures beside the game, the last one asked for first: that is what the player looks at.</summary>
internal sealed class Baker
{
    private const int Ovens = 2;

    private readonly PictureFolder? folder;
    private readonly Stack<Order> orders = [];
    private bool isStopped;

    public Baker(PictureFolder? folder)
    {
        this.folder = folder;
        for (var i = 0; i < Ovens; i++)
            Workshop.Start("baker", Work);
    }

    public Shelf Shelf { get; } = new();

    public void Order(Order order)
    {
        Outside.Enter();
        lock (orders)
        {
            orders.Push(order);
            Monitor.Pulse(orders);
        }
    }

    /// <summary>What is under way is finished but no longer handed out.</summary>
    public void Stop()
    {
        lock (orders)
        {
            isStopped = true;
            while (orders.TryPop(out _))
                Outside.Leave();
            Monitor.PulseAll(orders);
        }
    }

    private void Work()
    {
        while (Next() is { } order)
        {
            try
            {
                var image = folder?.Find(order.Name, order.Width) ?? Bake(order);
                Later.NextFrame(() => order.Done(image));
            }
            catch (Exception exception)
            {
                Log.Exception(exception, $"Picture \"{order.Name}\"");
            }
            finally
            {
                Outside.Leave();
            }
        }
    }

    private Order? Next()
    {
        lock (orders)
        {
            while (orders.Count == 0 && !isStopped)
                Monitor.Wait(orders);
            return isStopped ? null : orders.Pop();
        }
    }

    private SKImage Bake(Order order)
    {
        var bitmap = order.Recipe.Draw(order.Width / order.Recipe.Size.Width);
        folder?.Keep(order.Name, order.Width, bitmap);
        bitmap.SetImmutable();
        return SKImage.FromBitmap(bitmap);
    }
}
