using System.Runtime.InteropServices;

namespace Velmora.Pictures;

/// <summary>
/// Room for the numbers of which a picture is made, given back with it. .NET would keep the arrays for minutes: those of a few
/// buildings take 300 MB.
/// </summary>
internal sealed unsafe class Scratch<T>(int length) : IDisposable
    where T : unmanaged
{
    private T* start = (T*)NativeMemory.AllocZeroed((nuint)length, (nuint)sizeof(T));

    public Span<T> All => new(start, start is null ? 0 : length);

    public ref T this[int index] => ref All[index];

    public void Dispose()
    {
        NativeMemory.Free(start);
        start = null;
    }
}
