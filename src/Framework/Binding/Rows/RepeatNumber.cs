using System.Globalization;
using Velmora.Engine;

namespace RADadedudev;

/// <summary>Repeats its row a number of times; the elements are the numbers. The slots hold the amount and, if wanted, the first number.</summary>
public sealed class RepeatNumber : Repeat
{
    private const int LargeAmount = 200;

    [Stored] public int startIndex { get; set; }

    [Stored] public int repeatAmount { get; set; }

    /// <summary>Counts from the first number up to the amount, instead of giving that many numbers.</summary>
    [Stored] public bool fillup { get; set; }

    [Stored] public bool forceRenderLargeAmounts { get; set; }

    public override void Start()
    {
        orderOfElementsMatter = false;
        base.Start();
        if (repeatAmount > 0)
            Generate();
    }

    public void SetNewAmount(int amount)
    {
        repeatAmount = amount;
        Generate();
    }

    protected override void UpdateTarget()
    {
        if (GetNextBoundObject(0)?.GetValue() is not { } amount)
            return;
        if (GetNextBoundObject()?.GetValue() is { } first)
            startIndex = Convert.ToInt32(first, CultureInfo.InvariantCulture);
        SetNewAmount(Convert.ToInt32(amount, CultureInfo.InvariantCulture));
    }

    private void Generate()
    {
        if (repeatAmount > LargeAmount && !forceRenderLargeAmounts)
        {
            Log.Error($"Repeating over {repeatAmount} elements is not possible.", this);
            return;
        }

        Render(Enumerable.Range(startIndex, Math.Max(0, fillup ? repeatAmount - startIndex : repeatAmount)).ToArray());
    }
}
