namespace Velmora.Rules;

/// <summary>Balances a change of one amount against others, one piece each in turn.</summary>
public static class Sharing
{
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
