using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Game;

/// <summary>
/// Keeps the match: begins its rounds, new or saved, records how they end, and decides when it is over. It lives for the whole
/// run; the scene, the board and the windows of a round come and go.
/// </summary>
public sealed class GameManager
{
    private const string DefaultFen = "rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq - 0 1";
    private const string ChallengesTutorialFen = "1R6/8/p5r1/5R2/k1PPn3/8/1P4r1/2K5 w - - 0 1";
    private const string TutorialPlacement = "splash_window";
    private const int GetChallengeFenTryCount = 3;

    private readonly DifficultyProvider _difficulty = Service<DifficultyProvider>();
    private readonly AvatarsProvider _avatars = Service<AvatarsProvider>();
    private readonly KivoChessAnalytics _analytics = Service<KivoChessAnalytics>();
    private readonly GameStartPlacementResolver _placement = Service<GameStartPlacementResolver>();
    private readonly GameModeController _modes = Service<GameModeController>();
    private readonly ProgressProvider _progress = Service<ProgressProvider>();
    private readonly NewModesLevelsProvider _newModes = Service<NewModesLevelsProvider>();
    private readonly NewModeRemoteBalanceProvider _balance = Service<NewModeRemoteBalanceProvider>();
    private readonly GameSaveProvider _gameSaves = Service<GameSaveProvider>();
    private readonly MatchSaveProvider _matchSaves = Service<MatchSaveProvider>();

    /// <summary>Null until the first round of this run.</summary>
    public KivoChessMatch? Match { get; private set; }

    /// <summary>The round on the board.</summary>
    public KivoChessGame? Game => Match?.CurrentGame;

    /// <summary>A round is ready to be played.</summary>
    public event Action<KivoChessMatch, KivoChessGame>? RoundStarted;

    /// <summary>Begins a match.</summary>
    /// <param name="configuration">What the level asks for; null for a plain game.</param>
    public void StartNewGame(DifficultyType difficulty, int winsInMatch, GameConfiguration? configuration)
    {
        if (!_progress.IsDifficultyUnlocked(difficulty)) throw new InvalidOperationException($"{difficulty} is still locked");
        // A level that was begun before anything was chosen must not meet an opponent without a level.
        if (_difficulty.SelectedType == DifficultyType.None) _difficulty.SetType(DifficultyType.Medium, 0);

        _avatars.LoadNewBotAvatar();
        Match = new() { ScoreToWin = winsInMatch, GameMode = _modes.ActualGameMode };
        var (position, fen) = ReadPosition(configuration?.Fen ?? DefaultFen);
        Start(NewRound(position, fen, startFromFen: fen != DefaultFen, _placement.CurrentPlacement, configuration), isNew: true);
    }

    /// <summary>Goes on with a saved match, in the middle of a round or with the next one.</summary>
    public void StartGameFromSave(MatchSave match, GameSave? game)
    {
        _avatars.LoadBotAvatar(match.BotAvatarId);
        var difficulty = match.DifficultyType is >= DifficultyType.Easy and <= DifficultyType.Expert ? match.DifficultyType : DifficultyType.Medium;
        _difficulty.SetType(difficulty, match.DifficultyOffset);
        Match = new() { ScoreToWin = Math.Max(match.WinsToEnd, 1), GameScore = new(match), GameMode = match.GameMode };
        if (game is null)
        {
            Start(NewRound(new(), DefaultFen, startFromFen: false, _placement.CurrentPlacement, null), isNew: true);
            return;
        }
        var (position, fen) = ReadPosition(game.StartingFen ?? DefaultFen);
        Start(new(game.TimeInSeconds, Match, startFromFen: true)
        {
            ChessGame = Opponent(position),
            StartingFEN = fen,
            StartPlacement = game.StartPlacement,
            UndoCount = game.UndoCount,
            Moves = game.Moves,
            Level = game.Level,
            Balance = game.Balance ?? ChessConstants.EmptyBalance,
        }, isNew: false);
    }

    /// <summary>Begins the first game of all, which goes with a lesson.</summary>
    public void StartTutorialGame(GameConfiguration? configuration)
    {
        _avatars.LoadNewBotAvatar();
        _difficulty.SetType(DifficultyType.Easy, 0);
        Match = new()
        {
            GameMode = GameMode.Tutorial,
            ScoreToWin = _newModes.IsNewLevelsFlow ? ChessConstants.NewModesWinRoundsTutorial : ChessConstants.WinRoundsTutorial,
        };
        var fen = _newModes.CurrentNewModesType == NewModesType.Challenges ? ChallengesTutorialFen : DefaultFen;
        var round = NewRound(ChessPosition.FromFEN(fen), fen, startFromFen: true, TutorialPlacement, configuration);
        round.IsTutorial = true;
        Start(round, isNew: true);
    }

    /// <summary>The round on the board is over. Says what that means for the match.</summary>
    public KivoChessGameResult FinishGame(ChessGameFinishType finish, KivoChessGameWinner winner)
    {
        if (Match is not { CurrentGame: { } game } match) throw new InvalidOperationException("There is no round to finish");
        match.FinishGame(finish, winner);
        if (finish == ChessGameFinishType.Checkmate && winner == KivoChessGameWinner.Player) _modes.OnGameSuccess(_modes.GameData);
        else _modes.OnGameFailed(_modes.GameData);

        _gameSaves.DeleteSave();
        var unlocked = DifficultyType.None;
        if (match.IsMatchOver)
        {
            unlocked = FinishMatch(match, winner);
            _matchSaves.DeleteMatch();
        }
        else _matchSaves.SaveMatch(match);

        _analytics.SendGGameFinish(game, match, finish, winner);
        _analytics.SendSolved();
        _analytics.SendEveryGame();
        return new(game, match, finish, unlocked, winner);
    }

    public void SaveGame()
    {
        if (Game is { } game) _gameSaves.SaveGame(game);
    }

    public void SaveMatch()
    {
        if (Match is { } match) _matchSaves.SaveMatch(match);
    }

    private void Start(KivoChessGame round, bool isNew)
    {
        var match = Match!;
        match.StartGame(round);
        if (isNew) match.GameScore.IncrementTotalGames();
        SaveMatch();
        RoundStarted?.Invoke(match, round);
        if (isNew)
        {
            _analytics.SendGGameStart(round, match);
            _analytics.TrySendGHintAddFree(round, match);
        }
        else _analytics.SendGGameContinue(round, match, "");
    }

    /// <summary>Answers the difficulty that the player has unlocked, or none.</summary>
    private DifficultyType FinishMatch(KivoChessMatch match, KivoChessGameWinner winner)
    {
        var unlocked = winner == KivoChessGameWinner.Player ? _progress.AddWinScore(match.DifficultyType, 1) : DifficultyType.None;
        var isCompleted = winner == KivoChessGameWinner.Player || winner == KivoChessGameWinner.None && _newModes.IsNewLevelsFlow;
        if (winner == KivoChessGameWinner.Player && _modes.GameData is { } level) level.LevelProgress = 1;
        if (isCompleted) _modes.OnLevelCompleted(_modes.GameData);
        else _modes.OnLevelFailed(_modes.GameData);
        return unlocked;
    }

    private KivoChessGame NewRound(ChessPosition position, string fen, bool startFromFen, string? placement, GameConfiguration? configuration) =>
        new(0, Match!, startFromFen)
        {
            ChessGame = Opponent(position),
            StartingFEN = fen,
            StartPlacement = placement,
            Level = configuration?.Level ?? ChessConstants.NoLevel,
            Balance = configuration?.Balance ?? ChessConstants.EmptyBalance,
        };

    private ChessGameAI Opponent(ChessPosition position) => new(new(_difficulty.GetValue()), position);

    /// <summary>Positions come from a server, or out of a save that may be damaged. One that cannot be read is replaced, a challenge by another challenge.</summary>
    private (ChessPosition Position, string Fen) ReadPosition(string fen)
    {
        for (var tries = _newModes.CurrentNewModesType == NewModesType.Challenges ? GetChallengeFenTryCount : 0; ; tries--)
        {
            try { return (ChessPosition.FromFEN(fen), fen); }
            catch (FormatException problem)
            {
                World.Current.Log.Warn(problem.Message);
                fen = tries > 0 ? _balance.GetChallengeFallbackFen() : DefaultFen;
            }
        }
    }

    private static T Service<T>() where T : class => ProjectContext.GetInstance<T>()!;
}
