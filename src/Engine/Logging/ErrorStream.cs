using System.IO;

namespace Velmora.Engine;

/// <summary>
/// Where the program tells whoever started it what went wrong. His terminal may be closed by now, and the disk behind a file in its place
/// full: then a line gets lost, and nothing else.
/// </summary>
internal sealed class ErrorStream : Stream
{
    private readonly Stream output = Open();

    public override bool CanRead => false;

    public override bool CanSeek => false;

    public override bool CanWrite => true;

    public override long Length => throw new NotSupportedException();

    public override long Position
    {
        get => throw new NotSupportedException();
        set => throw new NotSupportedException();
    }

    public override void Write(ReadOnlySpan<byte> buffer)
    {
        try
        {
            output.Write(buffer);
        }
        catch (Exception exception) when (IsRefused(exception))
        {
            // There is nobody to tell.
        }
    }

    public override void Write(byte[] buffer, int offset, int count) => Write(buffer.AsSpan(offset, count));

    /// <summary>Nothing is held back.</summary>
    public override void Flush()
    {
    }

    public override int Read(byte[] buffer, int offset, int count) => throw new NotSupportedException();

    public override long Seek(long offset, SeekOrigin origin) => throw new NotSupportedException();

    public override void SetLength(long value) => throw new NotSupportedException();

    private static Stream Open()
    {
        try
        {
            return Console.OpenStandardError();
        }
        catch (Exception exception) when (IsRefused(exception))
        {
            return Null;
        }
    }

    private static bool IsRefused(Exception exception) => exception is IOException or UnauthorizedAccessException;
}
