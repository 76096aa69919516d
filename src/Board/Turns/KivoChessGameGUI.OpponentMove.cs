using System.Diagnostics;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>
/// This part plays the opponent's turn. The search runs on another thread, which never changes the game, and input is
/// locked until the move has been shown. If the search fails, a random move is made.
/// </summary>
public partial class KivoChessGameGUI
{
    private const float MaxAdSeconds = 120;

    // The result of the search. Only the main thread uses it.
    private sealed class OpponentMoveSearch
    {
        public ChessMove? Move;
        public bool IsFinished;
    }

    /// <summary>
    /// The longest time that the opponent may search for a move. Usually a few milliseconds are enough.
    /// </summary>
    internal TimeSpan SearchTimeout { get; set; } = TimeSpan.FromSeconds(10);

    /// <summary>
    /// The number of half-moves, from the start of the game, for which the opponent first looks for a move in the
    /// opening book.
    /// </summary>
    internal int MaxBookHalfMoves { get; set; } = 20;

    public void AITurnToMove()
    {
        if (!IsAiMoving && !Game.HasGameFinished && Game.HasAI)
            State.Thinking = World.Start(Think());
    }

    private IEnumerator<Wait> Think()
    {
        yield return UntilBoardIsOnTop;
        if (!Alive)
            yield break;

        State.OpponentTurnLock = _host.LockInput();
        var king = Game.Board.SquareForKing(Game.PlayerTurn)!.Value;
        Try(() => _marks.ShowThinking(king));
        var thought = new OpponentMoveSearch();
        var started = Stopwatch.GetTimestamp();
        var delay = _tutorial.TutorialCompleted
            ? AIVisualDelayUtil.GetDelay(State.Round.Material, World.Random)
            : AIVisualDelayUtil.TutorialDelay;
        StartSearch(thought);
        yield return Wait.Seconds(delay);
        yield return Wait.Until(() => thought.IsFinished || Stopwatch.GetElapsedTime(started) > SearchTimeout);
        if (!Alive)
            yield break;

        if (thought.Move is { } move && Game.IsMoveLegal(move))
            MoveAfterAd(move);
        else
        {
            World.Log.Warn(
                $"The search found no legal move ({thought.Move?.ToString() ?? "none"}) in "
                    + $"{Game.ChessPosition.FEN}. The opponent makes a random move."
            );
            var moves = Game.AllAvailableMoves();
            MoveAfterAd(moves[World.Random.Next(moves.Length)]);
        }
    }

    private void StartSearch(OpponentMoveSearch thought)
    {
        var (world, game, queue) = (World, Game, _queue);
        var taught = TutorialMove();
        var looksIntoBook = game.MoveCount < MaxBookHalfMoves;
        var random = new Random(world.Random.Next());
        world.RegisterTask(
            Task.Run(() =>
            {
                var move = taught;
                try
                {
                    if (looksIntoBook)
                        move ??= world.Shared<ChessGameOpening>().PickOpeningMove(game.ChessPosition.FEN, random);
                    move ??= game.AITurnToMove();
                }
                catch (Exception problem)
                {
                    world.Log.Error(problem, game);
                }
                queue.ExecuteOnMainThread(() =>
                {
                    thought.Move = move;
                    thought.IsFinished = true;
                });
            })
        );
    }

    /// <summary>
    /// Returns the opponent's prepared move in the tutorial, or null after the tutorial or if this move is not legal.
    /// </summary>
    private ChessMove? TutorialMove()
    {
        if (_tutorial.TutorialCompleted)
            return null;
        var answers =
            ProjectContext.GetInstance<NewModesLevelsProvider>()?.CurrentNewModesType == NewModesType.Challenges
                ? ChessGameOpening.GetChallengesTutorialOpeningMove()
                : ChessGameOpening.GetTutorialOpeningMove();
        return Game.IsMoveLegal(answers[0]) ? answers[0] : null;
    }

    /// <summary>
    /// Makes the opponent's move, after an ad if one is due. There is no ad before a capture or while the opponent is
    /// in check.
    /// </summary>
    private void MoveAfterAd(ChessMove move)
    {
        if (Game.Board[move.End] is not null || Game.KingIsChecked || !_host.IsAdDue)
            AIMove(move);
        else if (_host.ShouldAnnounceAd)
            Play(Animations.ShowEmojiWithRandomText, ShowAd);
        else
            ShowAd();

        void ShowAd() => Play(_host.ShowAd, () => AIMove(move), MaxAdSeconds);
    }

    private void AIMove(ChessMove move)
    {
        Try(_marks.HideThinking);
        Try(_marks.HideLastMove);
        var done = MakeMove(move);
        Try(_marks.HideResolvedWarnings);
        AnimateMove(done, () =>
        {
            ReleaseOpponentTurnLock();
            PostMoveActions();
            Try(() => OpponentMoved?.Invoke());
        });
    }

    private void ReleaseOpponentTurnLock()
    {
        State.OpponentTurnLock?.Dispose();
        State.OpponentTurnLock = null;
    }
}
