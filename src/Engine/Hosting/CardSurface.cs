/*
 * Draws with Skia straight into the window's OpenGL framebuffer. TryMake creates the GL context,
 * turns away software renderers by name, and either hands context and window to a new instance or
 * returns null. Fit, run by the constructor, wraps the framebuffer in a surface and replaces it
 * when the pixel size changes; Canvas, Show and Picture all need that surface. Dispose leaves the
 * window itself alone.
 */
using System.IO;
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Velmora.Engine;

/// <summary>Drawn by a real graphics card.</summary>
internal sealed unsafe class CardSurface : WindowSurface
{
    private const int RendererName = 0x1F01;
    private const uint Rgba8 = 0x8058;

    private static readonly string[] SlowRenderers = ["llvmpipe", "softpipe", "swrast", "SwiftShader", "GDI Generic"];

    private readonly SDL_Window* window;
    private readonly SDL_GLContextState* state;
    private readonly GRContext context;
    private SKSurface? drawing;

    private CardSurface(SDL_Window* window, SDL_GLContextState* state, GRContext context)
    {
        this.window = window;
        this.state = state;
        this.context = context;
        Fit();
    }

    /// <summary>Asking GL itself costs a tenth of a second where there is no card.</summary>
    public static bool MayWork => !OperatingSystem.IsLinux() || (Directory.Exists("/dev/dri") && Directory.GetFiles("/dev/dri", "render*").Length > 0);

    public override SKCanvas Canvas => drawing!.Canvas;

    /// <summary>None if GL is missing or only imitated.</summary>
    public static CardSurface? TryMake(SDL_Window* window)
    {
        // Counts only for contexts created afterwards. Fit declares the same 8 stencil bits to
        // Skia.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        var state = SDL_GL_CreateContext(window);
        if (state == null)
            return null;
        // Creating the context also made it current, which glGetString needs. A null answer
        // becomes an empty name, which matches no slow renderer.
        var name = Marshal.PtrToStringUTF8(((delegate* unmanaged<int, nint>)SDL_GL_GetProcAddress("glGetString"u8))(RendererName)) ?? "";
        if (!SlowRenderers.Any(slow => name.Contains(slow, StringComparison.OrdinalIgnoreCase)))
        {
            using var access = GRGlInterface.Create(static name => SDL_GL_GetProcAddress(name));
            if (access is not null && GRContext.CreateGl(access) is { } context)
            {
                SDL_GL_SetSwapInterval(1);
                return new(window, state, context);
            }
        }
        SDL_GL_DestroyContext(state);
        return null;
    }

    public override void Fit()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        // An unchanged or empty size keeps what is there. If the size is empty at construction,
        // drawing stays null until a later call finds a real one.
        if ((width, height) == (Width, Height) || width <= 0 || height <= 0)
            return;
        (Width, Height) = (width, height);
        drawing?.Dispose();
        using var target = new GRBackendRenderTarget(width, height, 0, 8, new GRGlFramebufferInfo(0, Rgba8));
        drawing = SKSurface.Create(context, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        // The new surface holds nothing of the last picture, so drawing only changes would leave
        // gaps.
        Screen.Redraw();
    }

    public override void Show(IReadOnlyList<SKRectI>? changes)
    {
        drawing!.Canvas.Flush();
        context.Flush();
        SDL_GL_SwapWindow(window);
    }

    public override SKImage Picture()
    {
        // After a swap the back buffer may hold anything.
        Screen.Draw(Canvas);
        return drawing!.Snapshot();
    }

    public override void Dispose()
    {
        // The GL context goes last, because Skia frees its GL objects through it.
        drawing?.Dispose();
        context.Dispose();
        SDL_GL_DestroyContext(state);
    }
}
