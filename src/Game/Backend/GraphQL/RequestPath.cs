/*
 * Turns an interpolated string into a request path: the literal parts go in unchanged, while each
 * argument passes through an AppendFormatted overload. With 5 and the text x,
 * $"a(id:{id},name:{name})" becomes a(id:5,name:"x").
 */
using System.Globalization;
using System.Runtime.CompilerServices;

namespace Velmora.Game.Backend.GraphQL;

/// <summary>Builds request paths: the arguments in them are written as GraphQL literals.</summary>
public static class RequestPath
{
    public static string Of(Text path) => path.Take();

    [InterpolatedStringHandler]
    public ref struct Text(int literalLength, int formattedCount)
    {
        private DefaultInterpolatedStringHandler text = new(literalLength, formattedCount, CultureInfo.InvariantCulture);

        public void AppendLiteral(string literal) => text.AppendLiteral(literal);

        public void AppendFormatted(int argument) => text.AppendFormatted(argument);

        public void AppendFormatted<T>(T argument) => text.AppendLiteral(WireText.Of(argument));

        /// <summary>
        /// Ends the use of the handler, since its buffer is given back here.
        /// </summary>
        internal string Take() => text.ToStringAndClear();
    }
}
