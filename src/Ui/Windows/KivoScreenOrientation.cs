namespace KivoChess.Ui;

/// <summary>Orientation of the screen, or all orientations that a view supports.</summary>
[Flags]
public enum KivoScreenOrientation
{
    Nothing = 0,
    Portrait = 1,
    Landscape = 2,
    Everything = 3,
}
