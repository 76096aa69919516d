namespace KivoChess.Chess;

/// <summary>
/// Opening book: returns the moves of well-known openings in a position. It never changes, so several threads can use
/// it.
/// </summary>
public class ChessGameOpening
{
    private static readonly string[] _openings =
    [
        "1.Nf3 Nf6 2.c4 g6 3.b4 Bg7 4.Bb2 O-O 5.g3 b6 6.Bg2 Bb7 7.O-O", // Réti
        "1.e4 e5 2.Nf3 Nc6 3.Bb5", // Ruy Lopez
        "1.e4 e5 2.Nf3 Nc6 3.Bc4", // Italian Game
        "1.e4 e5 2.f4", // King's Gambit
        "1.e4 e5 2.Nc3", // Vienna Game
        "1.e4 e5 2.Nf3 Nf6", // Petrov Defense
        "1.e4 e5 2.Nf3 Nc6 3.d4", // Scotch Game
        "1.e4 e5 2.Nf3 Nc6 3.Bc4 Bc5", // Giuoco Piano
        "1.e4 e5 2.Bc4", // Bishop's Opening
        "1.e4 e5 2.Nf3 Nc6 3.Bc4 Nf6", // Two Knights Defense
        "1.e4 e6", // French Defense
        "1.e4 c6", // Caro-Kann Defense
        "1.e4 Nf6", // Alekhine's Defense
        "1.e4 d6", // Pirc Defense
        "1.e4 g6", // Modern Defense
        "1.e4 d5", // Scandinavian Defense
        "1.e4 Nc6", // Nimzowitsch Defense
        "1.e4 c5", // Sicilian Defense
        "1.d4 d5 2.c4", // Queen's Gambit
        "1.d4 d5 2.c4 e6", // Queen's Gambit Declined
        "1.d4 d5 2.c4 dxc4", // Queen's Gambit Accepted
        "1.d4 d5 2.Nf3 Nf6 3.Bg5", // Torre Attack
        "1.d4 d5 2.c4 c6", // Slav Defense
        "1.d4 d5 2.Nf3 Nf6 3.e3", // Colle System
        "1.d4 d5 2.Nf3 Nf6 3.Bf4", // London System
        "1.e4 e6 2.d3 d5 3.Nd2 Nf6 4.g3 c5 5.Bg2 Nc6 6.Ngf3 Be7 7.O-O", // King's Indian Attack
        "1.Nf3 d5 2.g3 Nf6 3.Bg2 g6 4.c4 d4 5.d3 Bg7 6.b4 O-O", // King's Indian Attack, with another first move
        "1.d4 Nf6 2.c4 e6 3.Nc3 Bb4", // Nimzo-Indian Defense
        "1.d4 Nf6 2.c4 g6 3.Nc3 Bg7", // King's Indian Defense
        "1.d4 Nf6 2.c4 g6 3.Nc3 d5", // Grünfeld Defense
        "1.d4 Nf6 2.c4 e6 3.Nf3 b6", // Queen's Indian Defense
        "1.d4 Nf6 2.c4 c5 3.d5 e6", // Modern Benoni
        "1.d4 Nf6 2.c4 e5", // Budapest Gambit
        "1.d4 Nf6 2.c4 d6", // Old Indian Defense
    ];

    private readonly Dictionary<string, List<ChessMove>> _moves = [];

    public ChessGameOpening()
    {
        foreach (var opening in _openings)
        {
            var game = new ChessGame();
            foreach (var played in ChessGame.FromAlgebraicNotation(opening).MoveHistory)
            {
                var fen = game.ChessPosition.FEN;
                if (!_moves.TryGetValue(fen, out var moves))
                    _moves.Add(fen, moves = []);
                moves.Add(played.Move);
                game.ExecuteUncheckedMove(played.Move, played.PromotionType);
            }
        }
    }

    /// <summary>
    /// Returns the moves that the openings make in exactly this position, including its move counters. Common moves are
    /// repeated, so that a random choice prefers them.
    /// </summary>
    public ChessMove[] GetOpeningMove(string fen) => _moves.TryGetValue(fen, out var moves) ? [.. moves] : [];

    /// <summary>Returns a random move from the opening book, or null if the position is not in it.</summary>
    public ChessMove? PickOpeningMove(string fen, Random random) =>
        _moves.TryGetValue(fen, out var moves) ? moves[random.Next(moves.Count)] : null;

    /// <summary>Returns the scripted move for a move number, or a move from A1 to A1 if there is none.</summary>
    public virtual ChessMove GetMove(int moveNumber) => default;

    /// <summary>Returns the opponent's reply in the first tutorial.</summary>
    public static ChessMove[] GetTutorialOpeningMove() => [new(ChessSquare.D7, ChessSquare.D5)];

    /// <summary>Returns the opponent's reply in the tutorial on challenges.</summary>
    public static ChessMove[] GetChallengesTutorialOpeningMove() => [new(ChessSquare.A4, ChessSquare.A3)];
}
