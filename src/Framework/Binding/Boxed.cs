namespace Velmora.Framework;

/// <summary>Small numbers as objects, made once: lists hand out the same positions again and again.</summary>
internal static class Boxed
{
    private static readonly object[] Numbers = [.. Enumerable.Range(0, 1024).Select(static number => (object)number)];

    public static object Of(int number) => (uint)number < (uint)Numbers.Length ? Numbers[number] : number;
}
