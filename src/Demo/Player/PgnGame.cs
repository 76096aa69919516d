using KivoChess.Chess;

namespace KivoChess.Demo;

/// <summary>A move from a file, in the notation of the chess engine, and its line in the file.</summary>
public readonly record struct PgnMove(string Text, int Line);

/// <summary>One game of a collection. It is not known yet whether its moves are legal.</summary>
public sealed class PgnGame
{
    private readonly Dictionary<string, string> _tags = [];
    private readonly List<PgnMove> _moves = [];

    public IReadOnlyList<PgnMove> Moves => _moves;

    /// <summary>
    /// Returns a tag by its name in lower case and without spaces, because files write "WhiteElo", "White Elo" or
    /// "whiteelo".
    /// </summary>
    public string? this[string tag] => _tags.GetValueOrDefault(tag);

    /// <summary>Whether only the first moves of the game could be read, because its text is damaged.</summary>
    public bool IsDamaged { get; internal set; }

    public bool IsEmpty => _tags.Count == 0 && _moves.Count == 0;

    /// <summary>The usual tags, and the moves as one text.</summary>
    public ChessPGNRecord Record =>
        new()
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

    /// <summary>Adds a tag. Returns false if the game already has it.</summary>
    internal bool Add(ReadOnlySpan<char> tag, string value) =>
        _tags.TryAdd(tag.ToString().Replace(" ", "").Replace("\t", "").ToLowerInvariant(), value);

    internal void Add(PgnMove move) => _moves.Add(move);
}

/// <summary>The games of a file, and the problems that were found, each with its line.</summary>
public sealed record PgnCollection(IReadOnlyList<PgnGame> Games, IReadOnlyList<string> Problems);
