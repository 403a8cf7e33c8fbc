using System.Buffers;

namespace Velmora.LocalWorld.Saving;

/// <summary>
/// A long text in pieces. In one piece, .NET would keep its room apart, and whoever writes it several larger ones for the next time:
/// megabytes for a world that is written after each order.
/// </summary>
internal sealed class Sheets : IBufferWriter<byte>
{
    private const int Size = 64 << 10;

    private readonly List<ReadOnlyMemory<byte>> full = [];
    private byte[] sheet = [];
    private int written;

    public IReadOnlyList<ReadOnlyMemory<byte>> Parts => [.. full, sheet.AsMemory(0, written)];

    public Memory<byte> GetMemory(int sizeHint = 0)
    {
        if (written + Math.Max(1, sizeHint) > sheet.Length)
        {
            full.Add(sheet.AsMemory(0, written));
            (sheet, written) = (new byte[Math.Max(Size, sizeHint)], 0);
        }

        return sheet.AsMemory(written);
    }

    public Span<byte> GetSpan(int sizeHint = 0) => GetMemory(sizeHint).Span;

    public void Advance(int count) => written += count;
}
