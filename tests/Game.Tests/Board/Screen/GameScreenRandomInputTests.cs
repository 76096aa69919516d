/*
 * Plays the chess game through its own screens with seeded random input, to find states in which
 * it hangs or in which screen, game and saved data differ. The test repeats Act, a random number
 * of frames and, about one time in three, Settle. Act picks one kind of input by weight, and the
 * inputs are noted in _done, from which Story builds the failure messages. Settle waits until the
 * player can act, and CheckAgreement then compares pieces, moves and score. The helpers share
 * _run, _player and _random, so the test must set these before the first step.
 */
using System.Globalization;
using System.Numerics;
using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Offers;

namespace KivoChess.Game.Tests;

/// <summary>
/// Touches anything at any time, leaves and returns, rotates the tablet and restarts the app. The game must always
/// continue, and screen, memory and saved data must agree.
/// </summary>
public sealed class GameScreenRandomInputTests : IDisposable
{
    /// <summary>
    /// Act draws one entry at random, so a repeated path is tapped more often: Safe/Done fills
    /// three of the 30 places, which makes one draw in ten. A path whose control is not on the
    /// screen at that moment does nothing. Each path needs a slash, because Below splits it there.
    /// </summary>
    private static readonly string[] _places =
    [
        "Answers/Confirm",
        "Answers/Confirm",
        "Answers/Cancel",
        "TakeBack/Undo",
        "Pieces/Queen",
        "Pieces/Knight",
        "Pieces/Rook",
        "RoundEnd/Safe/Continue",
        "Sheet/Continue",
        "Sheet/Continue",
        "CheckKingTooltip/Everywhere",
        "Advert/Safe/Close",
        "Advert/Safe/Close",
        "NavBar/Settings",
        "NavBar/SetUp",
        "Game/Confirm/Switch",
        "Game/Board",
        "Safe/Done",
        "Safe/Done",
        "Safe/Done",
        "Video/VideoButton",
        "Video/VideoButton",
        "Cancel/CancelButton",
        "Pause/Card/Cancel",
        "Frame/Card/Yes",
        "Frame/Card/No",
        "Content/Next",
        "Content/Main",
        "DifficultyUnlocked/Frame/Card/Confirm",
        "DifficultyUnlocked/Frame/Card/Refuse",
    ];

    /// <summary>
    /// Act draws from these in the menu, and in the game while the difficulty or the options window
    /// is shown. An entry that belongs to a closed window does nothing.
    /// </summary>
    private static readonly string[] _answers =
    [
        "ConfirmNewGame/Frame/Card/Confirm",
        "ConfirmNewGame/Frame/Card/Refuse",
        "Levels/Easy",
        "Levels/Expert",
        "Panel/Cancel",
        "Sheet/Play",
        "Safe/Close",
        "Safe/Settings",
    ];

    // Positions with many kinds of moves, or in which the round ends soon.
    private static readonly string[] _positions =
    [
        "rnbqk2r/pP3ppp/8/3pP3/8/8/PPPP1PPP/R3K2R w KQkq d6 0 1",
        "6k1/P4ppp/8/8/8/8/5PPP/3R2K1 w - - 0 1",
        "K7/8/2k5/1q6/8/8/8/8 w - - 0 1",
        "8/8/8/8/4k3/8/3pK3/8 w - - 0 1",
        "k7/2Q5/8/1K6/8/8/8/8 w - - 0 1",
        "7k/R7/1R6/8/8/8/8/K7 w - - 0 1",
    ];

    /// <summary>
    /// Names of the inputs so far, oldest first. xUnit creates a new instance of the class for each
    /// data row, so every run starts with an empty list.
    /// </summary>
    private readonly List<string> _done = [];
    private TestRun _run = null!;
    private MatchPlayer _player = null!;
    private Random _random = null!;

    /// <summary>
    /// If Start throws, _run is still null when xUnit calls Dispose. The null check keeps a second
    /// error from joining the first.
    /// </summary>
    public void Dispose() => _run?.Dispose();

    [Theory]
    [InlineData("phone-short", "en", false, 1)]
    [InlineData("tablet", "ar", false, 2)]
    [InlineData("phone", "de", true, 3)]
    public void Random_input_neither_stops_the_game_nor_loses_data(string device, string language, bool ads, int seed)
    {
        // The seed comes from the data row, and the player and this test share one generator. One
        // more or one fewer draw anywhere shifts all later ones, and so changes the whole run for
        // that seed.
        _run = MatchPlayer.Start(DeviceProfile.Named(device), new() { Language = language }, ads);
        _player = new(_run, seed);
        _random = _player.Random;
        // This position offers castling, en passant from e5 to d6 and promotion from b7, so the
        // run begins with many special moves at hand.
        _player.StartFrom(_positions[0]);
        for (var i = 0; i < 900; i++)
        {
            Act();
            // Between 0 and 24 frames pass. With 0, the next input arrives before the game has run
            // another frame.
            _run.Frames(_random.Next(0, 25));
            if (_random.Next(3) == 0)
                Settle();
        }
        // A run that got stuck in menus would otherwise pass. At least six rounds and one match
        // must have been finished.
        var played = MatchPlayer.Service<GameProfileManager>();
        Assert.True(
            played is { TotalFinishedRounds: > 5, TotalFinishedLevels: > 0 },
            $"Only {played.TotalFinishedRounds} rounds and {played.TotalFinishedLevels} matches"
        );
    }

    private void Act()
    {
        // One roll from 0 to 99 chooses the input. The first case that fits wins, so their order
        // matters, and a case whose condition fails hands the roll on. A roll of 10 confirms a
        // pending move, presses a button in an open window, starts a position from the menu or
        // continues after a round; if none of these applies, it plays a move. Rolls from 96 to 99
        // do nothing.
        switch (_random.Next(100))
        {
            case < 30 when _run.Scene == "Game" && MatchPlayer.IsToConfirm:
                Poke("Answers/Confirm");
                break;
            case < 30
                when _run.Scene == "Game"
                    && (_run.Shown<DifficultySelectWindowView>() || _run.Shown<GameOptionsView>()):
                Poke(_answers[_random.Next(_answers.Length)]);
                break;
            // The cases above need the Game scene, so in the menu this one takes all rolls from 0
            // to 39. It waits for the scene to finish loading before it starts another game.
            case < 40 when _run.Scene == "Menu" && !SceneHelper.IsSceneLoading:
                StartElsewhere();
                break;
            case < 30 when _player.IsOver:
                Poke(
                    _run.Shown<WinScreenView>()
                        ? _random.Next(2) == 0
                            ? "Content/Next"
                            : "Content/Main"
                        : "RoundEnd/Safe/Continue"
                );
                break;
            case < 40:
                PlayAMove();
                break;
            case < 42:
                Touch(BoardPlaces.Centre((ChessSquare)_random.Next(64)), "a square");
                break;
            case < 45:
                Drag();
                break;
            case < 88:
                Poke(_places[_random.Next(_places.Length)]);
                break;
            case < 90:
                Poke("NavBar/Back");
                break;
            case < 91:
                Poke("Sheet/NewGame");
                break;
            // Takes the rolls 91 to 93 in the menu, so the back key, the rotation and the change
            // of theme below are reached only outside it.
            case < 94 when _run.Scene == "Menu":
                Poke(_answers[_random.Next(_answers.Length)]);
                break;
            case < 92:
                Note("back key");
                _run.Back();
                break;
            // On a device that cannot rotate, a roll of 92 goes on to the change of theme, which
            // then gets two rolls instead of one.
            case < 93 when _run.World.Screen.Profile.CanRotate:
                Note("turn");
                _run.Rotate();
                break;
            case < 94:
                Note("theme");
                _run.ChangeSystemSettings(dark: !_run.World.SystemSettings.Dark);
                break;
            case < 95:
                Note("language");
                _run.ChangeSystemSettings(language: _random.Next(2) == 0 ? "ar" : "en");
                break;
            case < 96:
                Restart();
                break;
        }
    }

    private void StartElsewhere()
    {
        var position = _positions[_random.Next(_positions.Length)];
        Note(position);
        // The upper bound of Next is exclusive, so the difficulty is one of the values 1 to 4.
        _player.StartFrom(position, won: 2, lost: 2, difficulty: (DifficultyType)_random.Next(1, 5));
    }

    private void PlayAMove()
    {
        // The pattern also fails for a board that is null, so a roll that comes too early or in
        // the opponent's turn ends here without a touch.
        if (_run.Scene != "Game" || _player.Board is not { State.HasStarted: true, IsPlayerTurn: true } board)
            return;
        var moves = board.Game.AllAvailableMoves();
        if (moves.Length == 0)
            return;
        // Prefers the first move that ends the round, so that enough rounds finish for the counts
        // at the end of the test. The fallback is a plain argument: it draws its random number
        // even when a round-ending move is found.
        var move = moves
            .Where(move => EndsRound(board.Game, move))
            .DefaultIfEmpty(moves[_random.Next(moves.Length)])
            .First();
        Touch(BoardPlaces.Centre(move.Start), move.Start.Name);
        // One time in eight the start square is touched twice, which may change the selection
        // before the target is touched.
        if (_random.Next(8) == 0)
            Touch(BoardPlaces.Centre(move.Start), "again");
        Touch(BoardPlaces.Centre(move.End), move.End.Name);
        if (_random.Next(8) == 0)
            Touch(BoardPlaces.Centre(move.End), "again");
    }

    /// <summary>Drags from any square to any other. Anything can happen before the drop.</summary>
    private void Drag()
    {
        // The start is one of the 24 lowest square values, the target one of all 64. No rule of
        // chess is consulted, so the game has to cope with drags that are not moves.
        var (from, to) = ((ChessSquare)_random.Next(24), (ChessSquare)_random.Next(64));
        Note($"drag {from.Name} {to.Name}");
        _run.Press(BoardPlaces.Centre(from));
        _run.MoveTo(BoardPlaces.Centre(to), 0.1);
        // The nested Act runs between press and release. It may restart the app or begin another
        // drag, so the release can meet a different scene from the one in which the press began.
        if (_random.Next(2) == 0)
            Act();
        Note("drop");
        _run.Release();
    }

    private static bool EndsRound(ChessGame game, ChessMove move)
    {
        // Tries the move in a second game built from the same position, without touching the
        // screen. A promotion is tried with a queen only; the piece chosen later on the screen may
        // be another, and then the round may go on.
        var trial = new ChessGame(game.ChessPosition);
        trial.ExecuteLegalMoveWithFinishedCheck(move, ChessPieceType.Queen);
        return trial.HasGameFinished;
    }

    /// <summary>Taps at the position of a control, even if another one covers it.</summary>
    private void Poke(string path)
    {
        // Below returns at most one match for each child of the root, and that match may itself be
        // inactive. The first one that is a Box and active in the tree is tapped; without one,
        // nothing happens and nothing is noted.
        if (
            _run
                .World.Root.Children.Select(child => Below(child, path))
                .OfType<Box>()
                .FirstOrDefault(found => found.ActiveInTree)
            is not { } box
        )
            return;
        // One time in six the control is tapped twice. The first tap may destroy the box, so Alive
        // is asked before each tap, and the position is calculated anew in case the box has moved.
        for (var taps = _random.Next(6) == 0 ? 2 : 1; taps > 0; taps--)
            if (box.Alive)
                Touch(new(Vector2.Transform(box.Rect.Center, box.ToWorld), 0), path);
    }

    /// <summary>
    /// Searches depth first for a node with the name before the first slash, and resolves the rest
    /// of the path from there. For "Answers/Confirm" it looks for a node "Answers" and asks it for
    /// "Confirm"; if that fails, the search goes on among the children. Inactive branches are
    /// skipped. A path without a slash would throw.
    /// </summary>
    private static Node? Below(Node from, string path)
    {
        if (!from.Active)
            return null;
        if (from.Name == path[..path.IndexOf('/')] && from.Find(path[(path.IndexOf('/') + 1)..]) is { } found)
            return found;
        return from.Children.Select(child => Below(child, path)).FirstOrDefault(found => found is not null);
    }

    private void Touch(Vector3 place, string what)
    {
        Note(what);
        _run.Tap(place);
    }

    private void Restart()
    {
        Note("restart");
        // Only a restart out of a running game is compared. Saved builds a new list on each
        // access, so this one still holds the moves from before the restart.
        var saved = _run.Scene == "Game" ? Saved : null;
        _run.Restart();
        _run.Until(() => _run.Scene == "Menu");
        if (saved is not null)
            Assert.Equal(saved, Saved);
    }

    /// <summary>Waits without input, except for closing ads, until the player can act again.</summary>
    private void Settle()
    {
        // Advances one frame at a time and gives up after 1200. The failure message is built in
        // every pass, even while the assertion holds, so State must be readable in any scene.
        // Every thirtieth frame tries to close an ad, which could otherwise block the game until
        // the limit.
        for (var frames = 0; !IsResting; frames++)
        {
            Assert.True(frames < 1200, $"The game stands still after {Story}");
            _run.Frames(1);
            if (frames % 30 == 0)
                Poke("Advert/Safe/Close");
        }
        // Something may still open or start during this half second, so IsResting is asked again.
        // The comparison needs a started, unfinished round without a tooltip or an offer on top;
        // in other states Settle ends here.
        _run.Seconds(0.5);
        if (
            !IsResting
            || !_run.Shown<GameScreenVc>()
            || _player.IsOver
            || !_player.Board.HasGameStarted
            || _run.Shown<GameScreenTooltip>()
            || IsOffered
        )
            return;
        // Input may be locked at rest only while the player is asked for the promotion piece.
        // During that question the move is incomplete, so the comparison is left out.
        Assert.False(MatchPlayer.Service<InputLocker>().IsLocked && !_player.IsAsked, $"Locked after {Story}");
        if (!_player.IsAsked)
            CheckAgreement();
    }

    /// <summary>
    /// True when the game waits for the player and not for itself. In the menu one of the known
    /// windows must be shown; in the game the player can move, has something to answer, or keeps a
    /// window open that holds the game up. A new window that stops the game must be added here, or
    /// Settle runs into its limit.
    /// </summary>
    private bool IsResting =>
        _run.Scene == "Menu"
            && (
                _run.Shown<MainMenuWindowView>()
                || _run.Shown<GameOptionsView>()
                || _run.Shown<SettingsScreenVc>()
                || _run.Shown<SetUpTheBoardScreenVc>()
            )
            && !SceneHelper.IsSceneLoading
        || _run.Scene == "Game"
            && !SceneHelper.IsSceneLoading
            && (
                _player.IsOver
                || _run.Shown<GameOptionsView>()
                || _player.IsAsked
                || IsOffered
                || _run.Shown<GameScreenTooltip>()
                || MatchPlayer.IsToConfirm
                || _player.MayMove
                || IsWaitedFor
            );

    /// <summary>Whether an open window delays the opponent's turn or the end of the round.</summary>
    private bool IsWaitedFor =>
        _run.Shown<SettingsScreenVc>() || _run.Shown<SetUpTheBoardScreenVc>() || _run.Shown<AboutWindowView>();

    /// <summary>
    /// While one of these windows is shown, Settle counts the game as resting but does not compare
    /// anything.
    /// </summary>
    private bool IsOffered => _run.Shown<RewardedPopupVc>() || _run.Shown<RateUsWindowView>();

    private void CheckAgreement()
    {
        // Compares the pieces by square and name first. The later checks look up each displayed
        // piece in the game's board, which needs both to hold the same squares.
        var (board, game) = (_player.Board, _player.Game);
        Assert.Equal(
            game.Board.OccupiedSpaces.ToDictionary(space => space.Square, space => space.Piece!.Value.ToString()),
            board.Pieces.ToDictionary(piece => piece.Key, piece => piece.Value.Node.Name)
        );
        Assert.All(board.Pieces, piece =>
            Assert.True(
                piece.Value.Node.ActiveInTree
                    && Vector3.Distance(
                        BoardPlaces.ForPiece(piece.Key, game.Board[piece.Key]!.Value.Type),
                        new(piece.Value.VisiblePosition, 0)
                    ) < 0.001f,
                $"{piece.Key} after {Story}"
            )
        );

        // The centre of the field must lie at the origin of the world. Its width of 2.035 is a
        // little more than the 2 units of the board, which reaches from -1 to 1. Abs accepts a
        // negative scale too.
        var field = _run.World.First<GameScreenVc>()!.FieldRoot.FieldRect;
        Assert.True(
            Vector2.Transform(field.Rect.Center, field.ToWorld).Length() < 0.01f
                && MathF.Abs(MathF.Abs(field.Size.X * field.WorldScale.X) - 2.035f) < 0.01f,
            $"The board lies beside its place, after {Story}"
        );

        // A move that awaits confirmation is already in the history but not yet saved. With five
        // moves, the last of them pending, the save must hold the first four.
        var history = game.MoveHistory.Select(done => done.Move).SkipLast(MatchPlayer.IsToConfirm ? 1 : 0).ToList();
        Assert.True(
            history.SequenceEqual(Saved),
            $"Saved is {string.Join(' ', Saved)} instead of {string.Join(' ', history)} after {Story}"
        );
        // OfType drops the moves without a capture. A pending move counts here, since its captured
        // piece is already displayed.
        var captured = game.MoveHistory.Select(done => done.Capture).OfType<ChessPiece>().ToList();
        Assert.Equal(captured.Count, _run.World.All<DestroyedPiece>().Count());

        // The label is compared only when undoes are left and no move awaits confirmation.
        var undoes = MatchPlayer.Service<UndoCountProvider>().UndoCount;
        if (!MatchPlayer.IsToConfirm && undoes > 0)
            Assert.Equal(
                undoes.ToString(CultureInfo.InvariantCulture),
                _run.Find<Label>("TakeBack/Undo/Face/Count/Text").Text
            );

        // The score is held twice, in the running match and in its save, under different names.
        // The tuples pair the values by place, so both must keep the same order.
        var (match, saved) = (
            MatchPlayer.Service<GameManager>().Match!,
            MatchPlayer.Service<MatchSaveProvider>().LoadMatch()!
        );
        Assert.Equal(
            (
                match.GameScore.PlayerWins,
                match.GameScore.BotWins,
                match.GameScore.DrawsCount,
                match.ScoreToWin,
                match.DifficultyOffset,
                match.BotAvatarId
            ),
            (
                saved.PlayerWins,
                saved.AIWins,
                saved.DrawsCount,
                saved.WinsToEnd,
                saved.DifficultyOffset,
                (int)saved.BotAvatarId
            )
        );
    }

    /// <summary>
    /// Without a saved game this is an empty list, which equals a history without moves.
    /// </summary>
    private static IReadOnlyList<ChessMove> Saved =>
        [.. MatchPlayer.Service<GameSaveProvider>().LoadGame()?.Moves.Select(move => move.Move) ?? []];

    private void Note(string what) => _done.Add(what);

    /// <summary>
    /// The last 30 inputs are enough to read in a failure message; the state after them shows where
    /// the game stopped.
    /// </summary>
    private string Story => $"{string.Join(", ", _done.TakeLast(30))}\n{State}";

    /// <summary>
    /// The board and the game are read only in the Game scene. Elsewhere the name of the scene must
    /// do.
    /// </summary>
    private string State =>
        _run.Scene != "Game"
            ? _run.Scene
            : string.Join(
                ", ",
                $"input {MatchPlayer.Service<GameInputManager>().State}",
                $"turn {_player.Board.State.Turn}",
                $"locked {MatchPlayer.Service<InputLocker>().IsLocked}",
                $"started {_player.Board.HasGameStarted}",
                $"computer {_player.Board.IsAiMoving}",
                $"pending {MatchPlayer.Service<MoveConfirmProvider>().IsMovePending}",
                $"step {_player.Board.State.AwaitedAnimation?.IsRunning}",
                $"promotion {_player.Board.State.Promotion}",
                _player.Game.ChessPosition.FEN
            );
}
