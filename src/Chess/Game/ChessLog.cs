namespace KivoChess.Chess;

/// <summary>
/// Callbacks for log messages: <c>Info</c> for each legal move, <c>Warning</c> for each refused one. Nothing is logged
/// while they are null.
/// </summary>
public static class ChessLog
{
    public static Action<string>? Info { get; set; }
    public static Action<string>? Warning { get; set; }
}
