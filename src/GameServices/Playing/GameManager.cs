using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.GameServices;

/// <summary>
/// Manages the match: starts new and saved rounds, records their results, and decides when the match is over. It exists
/// for the whole run, while scenes, boards and windows change.
/// </summary>
public sealed class GameManager
{
    private const string DefaultFen = "rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq - 0 1";
    private const string ChallengesTutorialFen = "1R6/8/p5r1/5R2/k1PPn3/8/1P4r1/2K5 w - - 0 1";
    private const string TutorialPlacement = Constants.ScreenId.Splash;
    private const int GetChallengeFenTryCount = 3;

    private readonly DifficultyProvider _difficulty = Service<DifficultyProvider>();
    private readonly AvatarsProvider _avatars = Service<AvatarsProvider>();
    private readonly KivoChessAnalytics _analytics = Service<KivoChessAnalytics>();
    private readonly GameStartPlacementResolver _placement = Service<GameStartPlacementResolver>();
    private readonly IGameModes _modes = Service<IGameModes>();
    private readonly ProgressProvider _progress = Service<ProgressProvider>();
    private readonly NewModesLevelsProvider _newModes = Service<NewModesLevelsProvider>();
    private readonly NewModeRemoteBalanceProvider _balance = Service<NewModeRemoteBalanceProvider>();
    private readonly GameSaveProvider _gameSaves = Service<GameSaveProvider>();
    private readonly MatchSaveProvider _matchSaves = Service<MatchSaveProvider>();

    /// <summary>The last started match, or null before the first one of this run.</summary>
    public KivoChessMatch? Match { get; private set; }

    /// <summary>The current round.</summary>
    public KivoChessGame? Game => Match?.CurrentGame;

    /// <summary>Raised when a round is ready to be played.</summary>
    public event Action<KivoChessMatch, KivoChessGame>? RoundStarted;

    /// <summary>
    /// Raised once for each finished round in any mode, after the game has saved its results. Tournaments count these
    /// rounds.
    /// </summary>
    public event Action<RoundOutcome>? RoundFinished;

    /// <summary>
    /// Raised after <see cref="RoundFinished"/> when a match is over. The match can also be a level of an event or of
    /// the daily challenge.
    /// </summary>
    public event Action<LevelOutcome>? LevelFinished;

    /// <summary>Starts an ordinary match.</summary>
    /// <param name="configuration">Rules of the level, or null for a plain game.</param>
    public void StartNewGame(DifficultyType difficulty, int winsInMatch, GameConfiguration? configuration)
    {
        if (!_progress.IsDifficultyUnlocked(difficulty))
            throw new InvalidOperationException($"{difficulty} is still locked");
        // A game may start before a difficulty was selected, and its opponent needs one.
        if (_difficulty.SelectedType == DifficultyType.None)
            _difficulty.SetType(DifficultyType.Medium, 0);
        _avatars.LoadNewBotAvatar();
        Match = new()
        {
            BotAvatarId = _avatars.BotIndex,
            ScoreToWin = winsInMatch,
            GameMode = _modes.ActualGameMode,
        };
        StartRound(configuration?.Fen, configuration);
    }

    /// <summary>Starts a level of an event or of the daily challenge.</summary>
    public void StartNewLevel(LevelRules level)
    {
        _avatars.LoadNewBotAvatar();
        Match = new(level)
        {
            BotAvatarId = _avatars.BotIndex,
            ScoreToWin = level.RoundsToWin,
            GameMode = _modes.ActualGameMode,
        };
        StartRound(level.Fen, null);
    }

    /// <summary>Continues a saved match, in the middle of a round or with the next one.</summary>
    /// <param name="level">
    /// Rules of the level, or null for an ordinary match. A level continues against the opponent with which it was
    /// saved.
    /// </param>
    public void StartGameFromSave(MatchSave match, GameSave? game, LevelRules? level = null)
    {
        _avatars.LoadBotAvatar(match.BotAvatarId);
        var difficulty = match.DifficultyType is >= DifficultyType.Easy and <= DifficultyType.Expert
            ? match.DifficultyType
            : DifficultyType.Medium;
        if (level is null)
            _difficulty.SetType(difficulty, match.DifficultyOffset);
        else
            level = level with { Opponent = DifficultyProvider.GetValue(difficulty, match.DifficultyOffset) };
        Match = new(level)
        {
            BotAvatarId = _avatars.BotIndex,
            ScoreToWin = Math.Max(match.WinsToEnd, 1),
            GameScore = new(match),
            GameMode = level?.SaveSlot.Mode ?? match.GameMode,
        };
        if (game is null)
        {
            StartRound(level?.Fen, null);
            return;
        }
        var (position, fen) = ReadPosition(game.StartingFen ?? DefaultFen);
        Start(
            new(game.TimeInSeconds, Match, startFromFen: true)
            {
                ChessGame = CreateOpponent(position),
                StartingFEN = fen,
                StartPlacement = game.StartPlacement,
                UndoCount = game.UndoCount,
                Moves = game.Moves,
                Level = game.Level,
                Balance = game.Balance ?? ChessConstants.EmptyBalance,
            },
            isNew: false
        );
    }

    /// <summary>Starts the player's first game, which includes the tutorial.</summary>
    public void StartTutorialGame(GameConfiguration? configuration)
    {
        _avatars.LoadNewBotAvatar();
        _difficulty.SetType(DifficultyType.Easy, 0);
        Match = new()
        {
            BotAvatarId = _avatars.BotIndex,
            GameMode = GameMode.Tutorial,
            ScoreToWin = _newModes.IsNewLevelsFlow
                ? ChessConstants.NewModesWinRoundsTutorial
                : ChessConstants.WinRoundsTutorial,
        };
        var fen = _newModes.CurrentNewModesType == NewModesType.Challenges ? ChallengesTutorialFen : DefaultFen;
        var round = CreateRound(ChessPosition.FromFEN(fen), fen, startFromFen: true, TutorialPlacement, configuration);
        Start(round, isNew: true);
    }

    /// <summary>Finishes the current round, and returns its result.</summary>
    public KivoChessGameResult FinishGame(ChessGameFinishType finish, KivoChessGameWinner winner)
    {
        if (Match is not { CurrentGame: { } game } match)
            throw new InvalidOperationException("There is no round to finish");
        var opponent = match.Opponent; // read now, because the next round may have another opponent
        match.FinishGame(finish, winner);
        if (finish == ChessGameFinishType.Checkmate && winner == KivoChessGameWinner.Player)
            _modes.OnGameSuccess(_modes.GameData);
        else
            _modes.OnGameFailed(_modes.GameData);

        _gameSaves.DeleteSave(match.SaveSlot);
        var unlocked = DifficultyType.None;
        if (match.IsMatchOver)
        {
            unlocked = FinishMatch(match, winner);
            _matchSaves.DeleteMatch(match.SaveSlot);
        }
        else
            _matchSaves.SaveMatch(match);

        _analytics.SendGGameFinish(game, match, finish, winner);
        _analytics.SendSolved();
        _analytics.SendEveryGame();
        NotifyFinished(game, match, finish, winner, opponent);
        return new(game, match, finish, unlocked, winner);
    }

    /// <summary>
    /// Deletes the saved game of a level that can no longer be continued, for example because its event is over.
    /// </summary>
    public void DeleteLevelSave(SaveSlot slot)
    {
        if (slot.IsOrdinary)
            throw new ArgumentException("An ordinary match is not the level of a feature", nameof(slot));
        _gameSaves.DeleteSave(slot);
        _matchSaves.DeleteMatch(slot);
    }

    public void SaveGame()
    {
        if (Game is { } game)
            _gameSaves.SaveGame(game);
    }

    public void SaveMatch()
    {
        if (Match is { } match)
            _matchSaves.SaveMatch(match);
    }

    private void StartRound(string? from, GameConfiguration? configuration)
    {
        var (position, fen) = ReadPosition(from ?? DefaultFen);
        Start(
            CreateRound(position, fen, startFromFen: fen != DefaultFen, _placement.CurrentPlacement, configuration),
            isNew: true
        );
    }

    private void Start(KivoChessGame round, bool isNew)
    {
        var match = Match!;
        match.StartGame(round);
        if (isNew)
            match.GameScore.IncrementTotalGames();
        SaveMatch();
        RoundStarted?.Invoke(match, round);
        if (isNew)
        {
            _analytics.SendGGameStart(round, match);
            _analytics.TrySendGHintAddFree(round, match);
        }
        else
            _analytics.SendGGameContinue(round, match, "");
    }

    /// <summary>Finishes the match. Returns the difficulty that the player has unlocked with it, or none.</summary>
    private DifficultyType FinishMatch(KivoChessMatch match, KivoChessGameWinner winner)
    {
        var isWon = winner == KivoChessGameWinner.Player;
        var unlocked =
            isWon && match.Level is null or { UnlocksDifficulties: true }
                ? _progress.AddWinScore(match.DifficultyType, 1)
                : DifficultyType.None;
        if (unlocked != DifficultyType.None)
            _analytics.SendGDifficultyUnlocked(unlocked);
        if (_modes.GameData is { } level)
        {
            level.LevelProgress = isWon ? 1 : 0;
            level.LevelTime1S = match.CurrentGame.TimeInSeconds;
        }
        if (isWon || winner == KivoChessGameWinner.None && match.Level is null && _newModes.IsNewLevelsFlow)
            _modes.OnLevelCompleted(_modes.GameData);
        else
            _modes.OnLevelFailed(_modes.GameData);
        return unlocked;
    }

    private void NotifyFinished(
        KivoChessGame game,
        KivoChessMatch match,
        ChessGameFinishType finish,
        KivoChessGameWinner winner,
        int opponent
    )
    {
        var log = World.Current.Log;
        var round = new RoundOutcome(
            match.GameMode,
            game.StartPlacement == TutorialPlacement,
            opponent,
            winner,
            finish,
            game.PlayerMovesCount,
            game.UndoCount,
            match.Level is not null
        );
        log.Notify(RoundFinished, listener => listener(round));
        if (!match.IsMatchOver)
            return;
        var level = new LevelOutcome(
            _modes.GameData ?? new DefaultGameData(match.GameMode),
            winner == KivoChessGameWinner.Player,
            game.TimeInSeconds
        );
        log.Notify(LevelFinished, listener => listener(level));
    }

    private KivoChessGame CreateRound(
        ChessPosition position,
        string fen,
        bool startFromFen,
        string? placement,
        GameConfiguration? configuration
    ) =>
        new(0, Match!, startFromFen)
        {
            ChessGame = CreateOpponent(position),
            StartingFEN = fen,
            StartPlacement = placement,
            Level = configuration?.Level ?? ChessConstants.NoLevel,
            Balance = configuration?.Balance ?? ChessConstants.EmptyBalance,
        };

    private ChessGameAI CreateOpponent(ChessPosition position) => new(new(Match!.Opponent), position);

    /// <summary>
    /// Reads a position from a server or a saved game. If it is invalid, uses the usual starting position, or in the
    /// challenges mode first the position of another challenge.
    /// </summary>
    private (ChessPosition Position, string Fen) ReadPosition(string fen)
    {
        for (
            var tries = _newModes.CurrentNewModesType == NewModesType.Challenges ? GetChallengeFenTryCount : 0;
            ;
            tries--
        )
        {
            try
            {
                return (ChessPosition.FromFEN(fen), fen);
            }
            catch (FormatException problem)
            {
                World.Current.Log.Warn(problem.Message);
                fen = tries > 0 ? _balance.GetChallengeFallbackFen() : DefaultFen;
            }
        }
    }
}
