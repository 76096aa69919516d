namespace KivoChess.Chess;

/// <summary>Tags that describe a game in a PGN file.</summary>
public enum ChessPGNType
{
    Event,
    Site,
    Date,
    White,
    Black,
    Result,
    WhiteElo,
    BlackElo,
    ECO,
    StartingFEN,
}

/// <summary>A game from a PGN file: its tags and the text of its moves. Missing tags are null.</summary>
public sealed record ChessPGNRecord
{
    public string? PgnEvent { get; set; }
    public string? PgnSite { get; set; }
    public string? PgnDate { get; set; }
    public string? PgnWhitePlayer { get; set; }
    public string? PgnBlackPlayer { get; set; }
    public string? PgnResult { get; set; }
    public string? PgnWhiteElo { get; set; }
    public string? PgnBlackElo { get; set; }
    public string? PgnECO { get; set; }
    public string? PgnStartingFEN { get; set; }
    public string? PgnMoves { get; set; }
}
