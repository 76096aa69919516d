using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Invisible area that receives touches, for example around a small icon, or to block touches on the windows below.
/// </summary>
[PackSafe]
public class EmptyGraphic : Visual
{
    public EmptyGraphic() => TakesTouches = true;

    protected override Rect? DrawnBounds => Area;

    protected override void Draw(in Pen pen) { }
}
