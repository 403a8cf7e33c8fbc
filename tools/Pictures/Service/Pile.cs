using System.Threading;

namespace Velmora.Pictures;

/// <summary>Orders that wait for workers; the last comes first.</summary>
internal sealed class Pile
{
    private readonly Stack<Order> orders = [];
    private bool isClosed;

    /// <summary>False when it is closed.</summary>
    public bool Add(Order order)
    {
        lock (orders)
        {
            if (isClosed)
                return false;
            orders.Push(order);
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
            return isClosed ? null : orders.Pop();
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
