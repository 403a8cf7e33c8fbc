using System.Globalization;

namespace Velmora.LocalWorld.Data;

/// <summary>A text of the world in the languages that it speaks. Whoever asks hears his own: each request has its language.</summary>
internal readonly record struct Wording(string English, string German)
{
    public static implicit operator string(Wording wording) => wording.ToString();

    public override string ToString() => CultureInfo.CurrentUICulture.TwoLetterISOLanguageName == "de" ? German : English;
}
