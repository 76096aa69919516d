/*
 * Checks that a Continuation shows what a drawing holds to the left and right of its frame, and
 * that without it the picture ends at the frame.
 */
using SkiaSharp;

namespace KivoChess.Engine.Tests.Drawing;

public sealed class ContinuationTests : IDisposable
{
    private readonly Sheet _sheet = new();

    public void Dispose() => _sheet.Dispose();

    [Fact]
    public void A_drawing_can_continue_beyond_its_frame_on_both_sides()
    {
        using var recorder = new SKPictureRecorder();
        using var paint = new SKPaint { Color = SKColors.White };
        // The frame is 20 wide, but the bar runs from -100 to 120. In the box at 40, it covers the
        // sheet's whole width.
        recorder.BeginRecording(SKRect.Create(20, 20)).DrawRect(-100, 0, 220, 20, paint);
        using var drawing = recorder.EndRecording();
        using var data = drawing.Serialize();
        var box = _sheet.Box(40, 40, 20, 20);
        var beside = box.Add<Continuation>();
        box.Add<Image>().Picture = Picture.FromDrawing(data.ToArray());
        _sheet.Draw();
        // 39 and 40, and 59 and 60, lie on both sides of the frame's edges, where a seam would
        // show.
        Assert.All((float[])[17, 22, 30, 39, 40, 50, 59, 60, 66, 82], x => Assert.Equal(Color.White, _sheet[x, 50]));
        Assert.Equal(Color.Black, _sheet[50, 62]);
        beside.Enabled = false;
        _sheet.Draw();
        Assert.Equal((Color.Black, Color.White, Color.Black), (_sheet[38, 50], _sheet[50, 50], _sheet[62, 50]));
    }
}
