namespace Velmora.Rules;

/// <summary>Takes the same from each kind; what one kind lacks comes from the others.</summary>
public static class Share
{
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
}
