using KivoChess.Chess;

namespace KivoChess.Demo;

/// <summary>A move as a file tells it, written cleanly, and the line where it stands.</summary>
public readonly record struct PgnMove(string Text, int Line);

/// <summary>One game of a collection. Nobody has looked yet whether its moves are legal.</summary>
public sealed class PgnGame
{
    private readonly Dictionary<string, string> _tags = [];
    private readonly List<PgnMove> _moves = [];

    public IReadOnlyList<PgnMove> Moves => _moves;

    /// <summary>A tag by its name in small letters and without blanks: files write "WhiteElo", "White Elo" and "whiteelo".</summary>
    public string? this[string tag] => _tags.GetValueOrDefault(tag);

    /// <summary>What came after its moves could not be read.</summary>
    public bool IsDamaged { get; internal set; }

    public bool IsEmpty => _tags.Count == 0 && _moves.Count == 0;

    /// <summary>The tags that every collection has, and the moves as one text.</summary>
    public ChessPGNRecord Record => new()
    {
        PgnEvent = this["event"],
        PgnSite = this["site"],
        PgnDate = this["date"],
        PgnWhitePlayer = this["white"],
        PgnBlackPlayer = this["black"],
        PgnResult = this["result"],
        PgnWhiteElo = this["whiteelo"],
        PgnBlackElo = this["blackelo"],
        PgnECO = this["eco"],
        PgnStartingFEN = (this["startingfen"] ?? this["fen"]) is { } fen ? FenText.NormalizeSpaces(fen) : null,
        PgnMoves = string.Join(' ', _moves.Select(static move => move.Text)),
    };

    /// <summary>False if the game has such a tag already.</summary>
    internal bool Add(ReadOnlySpan<char> tag, string value) => _tags.TryAdd(tag.ToString().Replace(" ", "").Replace("\t", "").ToLowerInvariant(), value);

    internal void Add(PgnMove move) => _moves.Add(move);
}

/// <summary>What could be read of a file, and what was wrong with the rest, each with its line.</summary>
public sealed record PgnCollection(IReadOnlyList<PgnGame> Games, IReadOnlyList<string> Problems);
