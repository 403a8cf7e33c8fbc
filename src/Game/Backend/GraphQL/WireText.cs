/*
 * Converts values to literals for request paths and input objects, choosing the form by runtime
 * type and formatting numbers independently of the device's culture.
 */
using System.Globalization;
using System.Text;
using RADadedudev.GraphQL;

namespace Velmora.Game.Backend.GraphQL;

/// <summary>Values as GraphQL writes them.</summary>
internal static class WireText
{
    /// <summary>
    /// Booleans need their own arm because ToString would give "True". So do server objects: their
    /// ToString hides the inherited one, and only a call through GraphQLServerObject writes the
    /// fields.
    /// </summary>
    public static string Of(object? value) => value switch
    {
        null => "null",
        bool flag => flag ? "true" : "false",
        string text => Literal(text),
        Enum member => member.ToString(),
        IFormattable number => number.ToString(null, CultureInfo.InvariantCulture),
        GraphQLServerObject held => held.ToString(),
        _ => value.ToString()!,
    };

    /// <summary>A text in quotation marks. Nothing in it can end the literal, so it can never change a query.</summary>
    public static string Literal(string text)
    {
        // Room for the text and its two quotation marks; escapes make the builder grow.
        var literal = new StringBuilder(text.Length + 2).Append('"');
        foreach (var character in text)
        {
            switch (character)
            {
                case '"' or '\\':
                    literal.Append('\\').Append(character);
                    break;
                case '\n':
                    literal.Append("\\n");
                    break;
                case '\r':
                    literal.Append("\\r");
                    break;
                case '\t':
                    literal.Append("\\t");
                    break;
                case < ' ':
                    literal.Append("\\u").Append(((int)character).ToString("x4", CultureInfo.InvariantCulture));
                    break;
                default:
                    literal.Append(character);
                    break;
            }
        }

        return literal.Append('"').ToString();
    }
}
