using System.Threading;

namespace Velmora.Pictures;

/// <summary>Orders that wait for workers.</summary>
/// <param name="isLastFirst">The last order is the next one; if not, each in its turn.</param>
internal sealed class Pile(bool isLastFirst)
{
    private readonly LinkedList<Order> orders = [];
    private bool isClosed;

    public bool IsEmpty
    {
        get
        {
            lock (orders)
                return orders.Count == 0;
        }
    }

    /// <summary>False when it is closed.</summary>
    public bool Add(Order order)
    {
        lock (orders)
        {
            if (isClosed)
                return false;
            if (isLastFirst)
                orders.AddFirst(order);
            else
                orders.AddLast(order);
            Monitor.Pulse(orders);
            return true;
        }
    }

    /// <summary>Waits for the next one; null when the pile is closed.</summary>
    public Order? Take()
    {
        lock (orders)
        {
            while (orders.Count == 0 && !isClosed)
                Monitor.Wait(orders);
            if (isClosed)
                return null;
            var next = orders.First!.Value;
            orders.RemoveFirst();
            return next;
        }
    }

    /// <summary>Returns how many orders nobody will take any more.</summary>
    public int Close()
    {
        lock (orders)
        {
            isClosed = true;
            Monitor.PulseAll(orders);
            return orders.Count;
        }
    }
}
