using System.Globalization;

namespace Velmora.Game.Model.Account;

/// <summary>Time zones as the server writes them: "+02:00".</summary>
internal static class UtcOffset
{
    /// <summary>Seconds east of Greenwich; none, with a line in the log, for a text that says something else.</summary>
    public static int? Seconds(string? text)
    {
        if (string.IsNullOrEmpty(text))
            return null;

        if (text[0] is '+' or '-' && TimeSpan.TryParseExact(text.AsSpan(1), @"hh\:mm", CultureInfo.InvariantCulture, out var offset))
            return (text[0] == '-' ? -1 : 1) * (int)offset.TotalSeconds;

        LogsHelper.LogWarning($"\"{text}\" is no time zone. It should look like +02:00.", nameof(UtcOffset));
        return null;
    }
}
