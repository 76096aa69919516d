using SkiaSharp;
using static KivoChess.Engine.Tests.Device.OffscreenWindow;
using static SDL.SDL3;

namespace KivoChess.Engine.Tests.Device;

public unsafe class GpuSurfaceTests
{
    [Theory]
    [InlineData(1, "through OpenGL")]
    [InlineData(3, "into memory")]
    public void After_a_reset_of_the_graphics_card_a_window_shows_pictures_again(int resets, string drawing)
    {
        using var window = Open(new(DeviceProfile.PhoneShort, new()));
        if (window.Gpu is null)
            throw new TestSkip($"this system draws {window.DrawingMethod}");
        var lost = 0;
        window.RedrawNeeded += () => lost++;
        Present(SKColors.Orange);
        Assert.Equal(0, lost);

        for (var i = 0; i < resets; i++)
        {
            using var windows = SDL_GetWindows();
            // Simulates a reset of the graphics card, because drawing is lost without a context too.
            SDL_GL_MakeCurrent(windows![0], null);
            Present(SKColors.Orange);
        }
        Assert.Equal(resets, lost);
        Assert.StartsWith(drawing, window.DrawingMethod);
        Assert.Equal(SKColors.Green, Present(SKColors.Green));
        Assert.Equal(resets, lost);

        SKColor Present(SKColor color)
        {
            var canvas = window.Begin(Color.White);
            canvas.DrawPaint(new() { Color = color });
            window.Gpu?.Flush();
            using var picture = canvas.Surface!.Snapshot();
            using var pixels = SKBitmap.FromImage(picture);
            window.Present();
            return pixels?.GetPixel(100, 300) ?? SKColors.Empty;
        }
    }

    [Theory]
    [InlineData("llvmpipe (LLVM 15.0.6, 256 bits)", true)]
    [InlineData("virgl (LLVMPIPE (LLVM 15.0.6, 256 bits))", true)]
    [InlineData("D3D12 (Microsoft Basic Render Driver)", true)]
    [InlineData("Apple Software Renderer", true)]
    [InlineData("Mesa Intel(R) UHD Graphics 620 (KBL GT2)", false)]
    [InlineData("AMD Radeon RX 6700 XT (radeonsi, navi22, LLVM 15.0.7, DRM 3.49, 6.1.0-9-amd64)", false)]
    [InlineData("SVGA3D; build: RELEASE;  LLVM;", false)]
    public void An_emulated_graphics_card_is_recognised_by_its_name(string name, bool isEmulated) =>
        Assert.Equal(isEmulated, GpuSurface.IsEmulated(name));
}
