namespace KivoChess.Ui;

/// <summary>How the screen is held, and for which ways a view was made: two of them match when they share a flag.</summary>
[Flags]
public enum KivoScreenOrientation { Nothing = 0, Portrait = 1, Landscape = 2, Everything = 3 }
