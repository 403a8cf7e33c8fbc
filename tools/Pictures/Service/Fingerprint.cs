using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Security.Cryptography;
using System.Text;
using Velmora.Engine;

namespace Velmora.Pictures;

/// <summary>
/// A text that changes when a picture does. It is made of all code that runs when the picture is drawn, and of everything that
/// this code was given. So a finished picture is found again after each change that does not touch it, in any copy of the program.
/// </summary>
public sealed class Fingerprint
{
    private const BindingFlags OwnFields = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private readonly StringBuilder text = new();
    private readonly List<MethodBase> methods = [];
    private readonly HashSet<object> seen = new(ReferenceEqualityComparer.Instance);

    private Fingerprint(Recipe recipe)
    {
        Write(recipe.Size);
        Write(recipe.Draw);
    }

    public static string Of(Recipe recipe)
    {
        var print = new Fingerprint(recipe);
        return Hash(print.text + Code.PrintOfAll(print.methods));
    }

    /// <summary>The methods and fields behind a picture: when one of them changes, it is drawn anew.</summary>
    public static IEnumerable<string> CodeOf(Recipe recipe) => Code.AllUsedBy(new Fingerprint(recipe).methods).Select(static member => $"{member.DeclaringType!.Name}.{member.Name}");

    internal static string Hash(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)))[..32];

    private void Write(object? value)
    {
        text.Append(' ');
        switch (value)
        {
            case null:
                break;
            case string or bool:
                text.Append(value);
                break;
            case IFormattable number:
                text.Append(number.ToString(null, CultureInfo.InvariantCulture));
                break;
            case Delegate code:
                text.Append(Code.PrintOf(code.Method));
                methods.Add(code.Method);
                Write(code.Target);
                break;
            case Picture symbol:
                text.Append(symbol.Name);
                break;
            case IEnumerable list:
                text.Append('[');
                foreach (var item in list)
                    Write(item);
                text.Append(']');
                break;
            default:
                WriteFields(value);
                break;
        }
    }

    private void WriteFields(object value)
    {
        var type = value.GetType();
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Lazy<>))
        {
            Write(type.GetProperty(nameof(Lazy<>.Value))!.GetValue(value));
            return;
        }
        // What belongs to others, such as a font, is known by its kind alone.
        text.Append(type.Name.StartsWith('<') ? "" : type.Name);
        if (!type.IsValueType && (!Code.IsOurs(type) || !seen.Add(value)))
            return;
        for (var owner = type; owner is not null; owner = owner.BaseType)
        {
            foreach (var field in owner.GetFields(OwnFields).OrderBy(static field => field.MetadataToken))
                Write(field.GetValue(value));
        }
    }
}
