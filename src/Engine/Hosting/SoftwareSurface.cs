using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Velmora.Engine;

/// <summary>Drawn by the processor; works on every machine.</summary>
internal sealed unsafe class SoftwareSurface : WindowSurface
{
    private readonly SDL_Window* window;
    private SKSurface? drawing;
    private SDL_Surface* pixels;
    private bool isNew;

    public SoftwareSurface(SDL_Window* window)
    {
        this.window = window;
        // Without a graphics card the way over a texture is only a detour.
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
        Fit();
    }

    public override SKCanvas Canvas => drawing!.Canvas;

    public override bool KeepsPicture => true;

    public override void Fit()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        if ((width, height) == (Width, Height) || width <= 0 || height <= 0)
            return;
        Free();
        (Width, Height) = (width, height);
        pixels = SDL_CreateSurface(width, height, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888);
        drawing = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul), pixels->pixels, pixels->pitch);
        isNew = true;
        // The canvas never draws what it doesn't cover.
        drawing.Canvas.Clear(Screen.Background);
        Screen.Redraw();
    }

    public override void Show(IReadOnlyList<SKRectI>? changes)
    {
        // The window's own surface is a new one after each change of its size, which may have come after this frame began.
        isNew |= !SDL_WindowHasSurface(window);
        var shown = SDL_GetWindowSurface(window);
        if (shown == null)
            return;
        if (changes is null || isNew)
        {
            isNew = false;
            SDL_BlitSurface(pixels, null, shown, null);
            SDL_UpdateWindowSurface(window);
            return;
        }

        // A single pixel outside the window would end the program.
        var whole = new SKRectI(0, 0, Math.Min(Width, shown->w), Math.Min(Height, shown->h));
        var parts = stackalloc SDL_Rect[changes.Count];
        var count = 0;
        foreach (var change in changes)
        {
            var part = SKRectI.Intersect(change, whole);
            if (part.IsEmpty)
                continue;
            parts[count] = new() { x = part.Left, y = part.Top, w = part.Width, h = part.Height };
            SDL_BlitSurface(pixels, &parts[count], shown, &parts[count]);
            count++;
        }
        if (count > 0)
            SDL_UpdateWindowSurfaceRects(window, parts, count);
    }

    public override SKImage Picture()
    {
        var shown = SDL_ConvertSurface(SDL_GetWindowSurface(window), SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888);
        var image = SKImage.FromPixelCopy(new SKImageInfo(shown->w, shown->h, SKColorType.Bgra8888, SKAlphaType.Opaque), shown->pixels, shown->pitch);
        SDL_DestroySurface(shown);
        return image;
    }

    public override void Dispose() => Free();

    private void Free()
    {
        drawing?.Dispose();
        if (pixels != null)
            SDL_DestroySurface(pixels);
        pixels = null;
    }
}
