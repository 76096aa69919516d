/*
 * Brings a match to a chosen result for tests of the result screen. PlayTo waits for the menu,
 * sets the unlocked difficulty, starts from a stored position and plays its last move through
 * MatchPlayer, then returns once the result screen is shown. StartWithLevels prepares a run in
 * which the same call plays a level instead.
 */
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

/// <summary>The result of a match after one more move.</summary>
public enum Ending
{
    Won,
    Lost,
    Drawn,
}

/// <summary>Finishes matches by touches on the board.</summary>
internal sealed class ResultPlayer(TestRun run)
{
    /// <summary>
    /// The rook on d8 mates for the win. After the pawn move to a3, Black mates with the rook on
    /// d1, so a loss depends on the opponent's reply. The queen on f7 leaves Black without a move
    /// and not in check, a stalemate.
    /// </summary>
    private static readonly Dictionary<Ending, (string Fen, ChessMove Last)> _endings = new()
    {
        [Ending.Won] = ("6k1/5ppp/2p5/1p2b3/8/1P3N2/P4PPP/3R2K1 w - - 0 1", new(ChessSquare.D1, ChessSquare.D8)),
        [Ending.Lost] = ("3r2k1/pp3ppp/2p5/4n3/8/1P6/PB3PPP/6K1 w - - 0 1", new(ChessSquare.A2, ChessSquare.A3)),
        [Ending.Drawn] = ("7k/7p/2p4P/p1P5/P7/5Q2/5PP1/6K1 w - - 0 1", new(ChessSquare.F3, ChessSquare.F7)),
    };

    private readonly MatchPlayer _player = new(run);

    /// <summary>Whether only the first difficulty is unlocked.</summary>
    public bool IsBeginner { get; init; }

    public static T Service<T>()
        where T : class => MatchPlayer.Service<T>();

    /// <summary>Starts the variant of the game that has levels.</summary>
    public static TestRun StartWithLevels(DeviceProfile? profile = null, WorldOptions? options = null)
    {
        var run = MatchPlayer.Start(profile, options);
        // Pending writes are finished before the configuration is written, and the restart makes
        // the app read it.
        run.World.Files.Finish();
        File.WriteAllText(
            Path.Combine(run.World.Files.Data, "device", "config.json"),
            """{"ab_newmodes_enabled": 1}"""
        );
        run.Restart();
        MatchPlayer.SkipLesson();
        return run;
    }

    /// <summary>Plays the last round of a match, until the result starts to appear.</summary>
    public void PlayTo(Ending ending, bool isLesson = false)
    {
        run.Until(() => run.Scene == "Menu");
        if (!IsBeginner)
            Service<ProgressProvider>().HighestDifficultyUnlocked = DifficultyType.Expert;
        var difficulty = IsBeginner ? DifficultyType.Easy : DifficultyType.Medium;
        var (fen, last) = _endings[ending];
        // A level needs one win. A match starts at 2 to 1 in rounds for a win, else at 1 to 2.
        if (Service<NewModesLevelsProvider>().IsNewLevelsFlow)
            _player.StartFrom(fen, toWin: 1, difficulty: difficulty);
        else
            _player.StartFrom(
                fen,
                won: ending == Ending.Won ? 2 : 1,
                lost: ending == Ending.Won ? 1 : 2,
                difficulty: difficulty
            );
        // The game exists only after the start, and the flag has to be set before the last move
        // ends it.
        Service<GameManager>().Game!.IsTutorial = isLesson;
        _player.Move(last);
        _player.Confirm();
        run.Until(() => run.Shown<WinScreenView>());
    }
}
