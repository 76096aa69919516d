namespace KivoChess.Chess;

/// <summary>Where legal moves are written down, and refused ones explained. An app that has a log sets both; otherwise nothing is written.</summary>
public static class ChessLog
{
    public static Action<string>? Info { get; set; }
    public static Action<string>? Warning { get; set; }
}
