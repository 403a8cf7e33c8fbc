using System.Diagnostics.CodeAnalysis;

namespace DODezade.Utilities;

/// <summary>
/// Guards of one line that throw the kind of exception the caller names. A destroyed node or component counts as missing.
/// For an argument error the message is the name of the argument.
/// </summary>
public static class SanityCheckUtil
{
    public static void CheckForCondition<TException>([DoesNotReturnIf(false)] bool condition, string message) where TException : Exception
    {
        if (!condition)
            throw Make<TException>(message);
    }

    public static void CheckForNull<TException>([NotNull] object? objectToCheck) where TException : Exception, new()
    {
        if (IsMissing(objectToCheck))
            throw new TException();
    }

    public static void CheckForNull<TException>([NotNull] object? objectToCheck, string message) where TException : Exception
    {
        if (IsMissing(objectToCheck))
            throw Make<TException>(message);
    }

    public static void CheckForNull([NotNull] object? objectToCheck, Exception exceptionToThrow)
    {
        if (IsMissing(objectToCheck))
            throw exceptionToThrow;
    }

    public static void CheckForStringEmpty<TException>([NotNull] string? stringToCheck) where TException : Exception, new()
    {
        if (string.IsNullOrEmpty(stringToCheck))
            throw new TException();
    }

    public static void CheckForStringEmpty<TException>([NotNull] string? stringToCheck, string message) where TException : Exception
    {
        if (string.IsNullOrEmpty(stringToCheck))
            throw Make<TException>(message);
    }

    private static bool IsMissing([NotNullWhen(false)] object? value) => value is null or EngineObject { IsDestroyed: true };

    private static TException Make<TException>(string message) where TException : Exception =>
        (TException)Activator.CreateInstance(typeof(TException), message)!;
}
