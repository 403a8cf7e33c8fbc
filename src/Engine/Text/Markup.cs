using System.Globalization;

namespace Velmora.Engine;

/// <summary>
/// Reads the tags that the client itself writes into texts: b, i, u, s, color, link, sprite, indent, br, nobr.
/// What is no known tag stays text, and what is left open ends with the text.
/// </summary>
public static class Markup
{
    private const char PictureSign = '\uFFFC';
    private const char WordJoiner = '\u2060';

    // Stands for "<" in a text that must not become markup; each text is drawn with the real sign.
    private const char LiteralLess = '\uE03C';

    /// <summary>Makes a text from outside (a name, a message) safe to stand inside markup: it shows as it was typed.</summary>
    public static string Escape(string text) => text.Replace('<', LiteralLess);

    /// <summary>The text as a reader sees it, for tooltips, searching and the clipboard.</summary>
    public static string ToPlain(string markup) => string.Concat(Parse(markup).Select(run => run.Look.Picture is null ? run.Text : ""));

    /// <summary>The tags that are still open at the end, for whoever goes on with the text elsewhere.</summary>
    public static string OpenTags(string markup)
    {
        var reader = new Reader(markup);
        reader.Read();
        return reader.OpenTags;
    }

    public static IReadOnlyList<TextRun> Plain(string text) => [new(Unescape(text), TextLook.Plain)];

    public static IReadOnlyList<TextRun> Parse(string markup) => markup.Contains('<') ? new Reader(markup).Read() : Plain(markup);

    private static string Unescape(string text) => text.Replace(LiteralLess, '<');

    private sealed class Reader(string markup)
    {
        private static readonly string[] Known = ["b", "i", "u", "s", "color", "link", "indent", "nobr"];

        private readonly List<TextRun> runs = [];
        private readonly List<(string Name, string Value)> open = [];
        private readonly System.Text.StringBuilder text = new();
        private TextLook look = TextLook.Plain;
        private bool isTogether;

        public string OpenTags => string.Concat(open.Select(static tag => tag.Value.Length > 0 ? $"<{tag.Name}=\"{tag.Value}\">" : $"<{tag.Name}>"));

        public IReadOnlyList<TextRun> Read()
        {
            var position = 0;
            while (position < markup.Length)
            {
                var start = markup.IndexOf('<', position);
                if (start < 0)
                    break;
                Write(markup.AsSpan(position, start - position));
                // A tag ends before the next one begins.
                var length = markup.AsSpan(start + 1).IndexOfAny('<', '>');
                if (length >= 0 && markup[start + 1 + length] == '>' && Apply(markup.AsSpan(start + 1, length).Trim()))
                    position = start + length + 2;
                else
                {
                    Write("<");
                    position = start + 1;
                }
            }
            Write(markup.AsSpan(Math.Min(position, markup.Length)));
            Flush();
            return runs;
        }

        private void Write(ReadOnlySpan<char> part)
        {
            foreach (var letter in part)
            {
                text.Append(letter == LiteralLess ? '<' : isTogether && letter == ' ' ? '\u00A0' : letter);
                // A line may also break after a dash, a bar or a bracket.
                if (isTogether && !char.IsLetterOrDigit(letter) && !char.IsSurrogate(letter) && !char.IsWhiteSpace(letter))
                    text.Append(WordJoiner);
            }
        }

        private void Flush()
        {
            if (text.Length > 0)
                runs.Add(new(text.ToString(), look));
            text.Clear();
        }

        private bool Apply(ReadOnlySpan<char> tag)
        {
            var isClosing = tag.StartsWith("/");
            var body = tag.TrimStart('/').TrimEnd('/').TrimEnd();
            var nameEnd = body.IndexOfAny('=', ' ');
            var name = (nameEnd < 0 ? body : body[..nameEnd]).ToString().ToLowerInvariant();
            var value = nameEnd < 0 ? "" : body[(nameEnd + 1)..].Trim().ToString();
            name = name switch { "strong" => "b", "em" => "i", _ => name };
            if (name == "br")
                text.Append('\n');
            else if (name == "sprite" && !isClosing)
                AddPicture(value);
            else if (!Known.Contains(name))
                return false;
            else
            {
                Flush();
                if (!isClosing)
                    open.Add((name, value.Trim('"', '\'')));
                else if (open.FindLastIndex(entry => entry.Name == name) is >= 0 and var index)
                    open.RemoveAt(index);
                Renew();
            }
            return true;
        }

        private void Renew()
        {
            look = TextLook.Plain;
            isTogether = false;
            foreach (var (name, value) in open)
            {
                look = name switch
                {
                    "b" => look with { IsBold = true },
                    "i" => look with { IsItalic = true },
                    "u" => look with { IsUnderlined = true },
                    "s" => look with { IsStruckOut = true },
                    "color" => look with { Color = Colors.Parse(value) ?? look.Color },
                    "link" => look with { Link = value },
                    "indent" => look with { Indent = ReadIndent(value) },
                    _ => look,
                };
                isTogether |= name == "nobr";
            }
        }

        /// <summary><c>sprite="sheet" name="x"</c>, <c>sprite="sheet" index=4</c> or <c>sprite="picture"</c>.</summary>
        private void AddPicture(string value)
        {
            var parts = value.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            var picture = parts.Length == 0 ? "" : parts[0].Trim('"', '\'');
            foreach (var part in parts.Skip(1))
            {
                if (part.StartsWith("name=", StringComparison.OrdinalIgnoreCase) || part.StartsWith("index=", StringComparison.OrdinalIgnoreCase))
                    picture = $"{picture}/{part[(part.IndexOf('=') + 1)..].Trim('"', '\'')}";
            }
            Flush();
            runs.Add(new(PictureSign.ToString(), look with { Picture = picture }));
        }

        private static float ReadIndent(string value)
        {
            var isShare = value.EndsWith('%');
            if (!float.TryParse(value.TrimEnd('%'), NumberStyles.Float, CultureInfo.InvariantCulture, out var number) || !(number > 0))
                return 0;
            return isShare ? Math.Min(number, 90) / 100 : Math.Max(number, 1);
        }
    }
}
