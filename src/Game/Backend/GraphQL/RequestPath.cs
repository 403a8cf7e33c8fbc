using System.Runtime.CompilerServices;
using System.Text;

namespace Velmora.Game.Backend.GraphQL;

/// <summary>Builds request paths: the arguments in them are written as GraphQL literals.</summary>
public static class RequestPath
{
    public static string Of(Text path) => path.ToString();

    [InterpolatedStringHandler]
    public readonly ref struct Text(int literalLength, int formattedCount)
    {
        private readonly StringBuilder text = new(literalLength + (formattedCount * 8));

        public void AppendLiteral(string literal) => text.Append(literal);

        public void AppendFormatted(int argument) => text.Append(argument);

        public void AppendFormatted<T>(T argument) => text.Append(WireText.Of(argument));

        public override string ToString() => text.ToString();
    }
}
