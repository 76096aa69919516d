/*
 * Keeps one game on disk as its starting position and its moves, not as a board. Save replays the
 * moves to get their notation and writes it below three tags. Load passes the text through
 * PgnReader and replays it to turn notation back into moves, so both directions depend on the same
 * start position.
 */
using System.Globalization;
using System.Text;
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Demo;

/// <summary>The saved game. Its file is a collection with one game, which other programs can read too.</summary>
internal sealed record SavedGame(
    int Level,
    string StartingFen,
    IReadOnlyList<ChessMoveWithPromotion> Moves,
    ChessGameFinish? Finish
)
{
    private const string FilePath = DemoApp.Folder + "board.pgn";

    /// <summary>
    /// Copies the moves into a new list, so moves played in the game later don't change this
    /// record.
    /// </summary>
    public static SavedGame Create(ChessGame game, string startingFen, int level) =>
        new(
            level,
            startingFen,
            [.. game.MoveHistory.Select(static done => new ChessMoveWithPromotion(done.Move, done.PromotionType))],
            game.ChessGameFinish
        );

    public void Save(World world)
    {
        // The notation comes from a game's history, so the moves are played again from the start.
        // They run unchecked and must therefore fit StartingFen in this order.
        var game = new ChessGame(ChessPosition.FromFEN(StartingFen));
        foreach (var (move, promotion) in Moves)
            game.ExecuteUncheckedMove(move, promotion);
        // "*" stands for a game without a finish. The first empty text leaves a blank line between
        // tags and moves, the second ends the file with a line break.
        var lines = string.Join(
            '\n',
            PgnText.Tag("Level", Level.ToString(CultureInfo.InvariantCulture)),
            PgnText.Tag("FEN", StartingFen),
            PgnText.Tag("Result", Finish?.Description ?? "*"),
            "",
            game.GetFullGameAlgebraicNotation(),
            ""
        );
        world.Files.WriteSoon(FilePath, Encoding.UTF8.GetBytes(lines));
    }

    public static bool Exists(World world) => world.Files.Exists(FilePath);

    /// <summary>Returns the saved game, or null if there is none or it cannot be read.</summary>
    public static SavedGame? Load(World world) => world.Files.Read(FilePath, static file => Read(PgnReader.Read(file)));

    private static SavedGame Read(PgnCollection file)
    {
        // Accepts exactly one game and no reported problem, so a game that was only partly
        // readable is refused.
        if (file is not { Games: [var told], Problems: [] })
            throw new FormatException(
                $"The file contains {file.Games.Count} games instead of one. {string.Join(", ", file.Problems)}"
            );
        var record = told.Record;
        // The tag is asked for as "level" because PgnGame stores names in lower case.
        if (
            record.PgnStartingFEN is not { } fen
            || !int.TryParse(told["level"], CultureInfo.InvariantCulture, out var level)
        )
            throw new FormatException("The tag FEN or Level is missing or damaged.");
        var game = new ChessGame(ChessPosition.FromFEN(fen));
        foreach (var move in told.Moves)
        {
            // Notation only has a meaning in the current position, so each move must be executed
            // before the next one is read.
            var read = game.GetAlgebraicNotationMove(move.Text, game.PlayerTurn);
            game.ExecuteUncheckedMove(read.Move, read.PromotionType);
        }
        // Replaces the finish that Create took from the replayed game with the one found through
        // the Result tag.
        return Create(game, fen, level) with { Finish = ClaimedDraw(record.PgnResult) };
    }

    /// <summary>Returns the draw that was claimed, or null. Other results follow from the position.</summary>
    private static ChessGameFinish? ClaimedDraw(string? result) =>
        Enum.GetValues<ChessGameFinishType>()
            .Where(static type => type > ChessGameFinishType.Checkmate)
            .Select(static type => new ChessGameFinish(type))
            .FirstOrDefault(draw => draw.Description == result);
}
