using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Cannot be seen, but takes touches: a hand's breadth around a small icon, or a sheet that lets nothing through.</summary>
[PackSafe]
public class EmptyGraphic : Visual
{
    public EmptyGraphic() => TakesTouches = true;

    protected override Rect? Reach => Area;

    protected override void Draw(in Pen pen) { }
}
