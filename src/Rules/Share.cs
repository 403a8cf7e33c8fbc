namespace Velmora.Rules;

/// <summary>Parts of one amount, taken from several kinds.</summary>
public static class Share
{
    /// <summary>Takes the same from each kind; what one kind lacks comes from the others.</summary>
    public static int[] Evenly(int amount, IReadOnlyList<int> available)
    {
        var taken = new int[available.Count];
        var left = (int)Math.Min(amount, available.Sum(kind => (long)Math.Max(0, kind)));
        while (left > 0)
        {
            var open = Enumerable.Range(0, taken.Length).Where(i => taken[i] < available[i]).ToList();
            var each = Math.Max(1, left / open.Count);
            foreach (var i in open)
            {
                var more = Math.Min(Math.Min(each, available[i] - taken[i]), left);
                taken[i] += more;
                left -= more;
            }
        }
        return taken;
    }

    /// <summary>Balances a change of one amount against others, one piece each in turn.</summary>
    /// <param name="amounts">Changed in place.</param>
    /// <param name="toTake">Taken from the amounts; below zero, given to them.</param>
    /// <param name="isFixed">Whether the amount at a place must stay as it is.</param>
    /// <returns>What could not be moved.</returns>
    public static int RoundRobin(int[] amounts, int[] most, int toTake, Func<int, bool> isFixed)
    {
        for (int place = 0, idle = 0; toTake != 0 && idle < amounts.Length; place = (place + 1) % amounts.Length)
        {
            idle++;
            if (isFixed(place) || (toTake < 0 ? amounts[place] >= most[place] : amounts[place] <= 0))
                continue;
            var step = Math.Sign(toTake);
            amounts[place] -= step;
            toTake -= step;
            idle = 0;
        }

        return toTake;
    }
}
