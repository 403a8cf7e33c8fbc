/*
 * Holds flags as the bits of one int, which Set, Unset and Clear change and the queries read.
 * Flags become bits through GetFlagInt. The mask behind HasAll is built once per enumeration type
 * from its single-bit members; others are logged and left out.
 */
using System.Globalization;
using System.Numerics;
using Velmora.Engine;

namespace RADadedudev.Shared;

/// <summary>A set of flags of an enumeration whose members are single bits.</summary>
public sealed class FlagSet<T> where T : struct, Enum
{
    private static readonly int allFlagsInt = SumOfFlags();

    public int IntValue { get; private set; }

    public bool IsNone => IntValue == 0;

    public bool HasAll => IntValue == allFlagsInt;

    public void Clear() => IntValue = 0;

    /// <summary>
    /// Comparing with the flag instead of zero demands all bits of a combined value: with 1 set,
    /// asking for 3 gives false.
    /// </summary>
    public bool Has(T flag) => (IntValue & GetFlagInt(flag)) == GetFlagInt(flag);

    public void Set(T flag) => IntValue |= GetFlagInt(flag);

    public void Unset(T flag) => IntValue &= ~GetFlagInt(flag);

    public static int GetFlagInt(T flag) => Convert.ToInt32(flag, CultureInfo.InvariantCulture);

    /// <summary>Whether one bit alone is set, and which; -1 for none or several.</summary>
    public static bool IsPowerOfTwo(int integer, out int potency)
    {
        // The cast to uint makes the sign bit count as bit 31. 8 gives 3; 6 and 0 give -1.
        potency = BitOperations.IsPow2((uint)integer) ? BitOperations.Log2((uint)integer) : -1;
        return potency >= 0;
    }

    public override string ToString()
    {
        var which = HasAll ? "[ALL] " : IsNone ? "[NONE] " : "";
        return $"{which}{Enum.ToObject(typeof(T), IntValue)} (FlagSet [{typeof(T).Name}])";
    }

    private static int SumOfFlags()
    {
        var sum = 0;
        foreach (var flag in Enum.GetValues<T>())
        {
            if (BitOperations.IsPow2((uint)GetFlagInt(flag)))
                sum |= GetFlagInt(flag);
            else
                Log.Info($"Invalid flag {flag} with integer value {GetFlagInt(flag)}, only use flags with value power of 2!");
        }

        return sum;
    }
}
