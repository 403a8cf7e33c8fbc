using System.IO;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Velmora.Engine;

/// <summary>The program's sign in title bars and task bars.</summary>
internal static unsafe class WindowIcon
{
    /// <summary>Without one the system shows its own.</summary>
    public static void Set(SDL_Window* window, string path)
    {
        using var codec = File.Exists(path) ? SKCodec.Create(path) : null;
        using var picture = codec is null ? null : SKBitmap.Decode(codec, new(codec.Info.Width, codec.Info.Height, SKColorType.Bgra8888, SKAlphaType.Unpremul));
        if (picture is null)
            return;
        var surface = SDL_CreateSurfaceFrom(picture.Width, picture.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888, picture.GetPixels(), picture.RowBytes);
        SDL_SetWindowIcon(window, surface);
        SDL_DestroySurface(surface);
    }
}
