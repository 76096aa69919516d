/*
 * Builds each report as a chain that starts with Create, collects parameters and ends with Send.
 * Reports about a game share nested blocks: AddMatchScore adds the score and then calls
 * AddLevelData, while reports on moves and hints call AddLevelData directly. Screen, board aids
 * and finished rounds are read from the injected providers at the moment of the call, so a report
 * shows the state at that time. Callers therefore have to update the profile first if a round that
 * has just ended should count.
 */
using KivoChess.Chess;
using KivoChess.Native;

namespace KivoChess.GameServices;

/// <summary>Sends the app's own reports. Their parameters always have the same order.</summary>
public sealed class KivoChessAnalytics(
    WindowsManagersResolver windows,
    GameProfileManager gameProfile,
    UserProfileManager userProfile,
    HintVisualDataProvider hints,
    NewModesLevelsProvider newModes,
    DifficultyProvider difficulties
)
{
    /// <summary>
    /// The comparison is strict, so single moves are reported while 0 to 4 rounds are finished, and
    /// no longer from the fifth on.
    /// </summary>
    private const int FinishedGamesForGMove = 5;
    /// <summary>
    /// Totals of finished rounds that have a report of their own, each matched exactly.
    /// </summary>
    private static readonly int[] _solvedValues = [1, 2, 3, 5, 10, 20, 30, 50, 75, 100];
    /// <summary>
    /// Intervals, not totals: a report is due at every multiple of each number.
    /// </summary>
    private static readonly int[] _everyGameValues = [5, 10, 30, 50, 75, 100];

    /// <summary>Whether to report single moves, which is only done in a player's first rounds.</summary>
    public bool NeedSendGMove => gameProfile.TotalFinishedRounds < FinishedGamesForGMove;

    private string BoardSettings => EventScreenActions.GetBoardSettings(hints.HintVisualState);

    /// <summary>The player always has White.</summary>
    private static string UserColor => Name(ChessColor.White);

    /// <summary>
    /// Without a placement, the last registered screen is sent instead. The result therefore
    /// depends on whether the new screen has been registered before this call.
    /// </summary>
    public void SendGScreen(string screen, string placement = "") =>
        Create("g_screen")
            .AddParam("screen", screen)
            .AddParam("placement", placement.Length > 0 ? placement : windows.LastRegisteredScreenId)
            .Send();

    public void SendGScreenAction(string screen, string action) =>
        Create("g_screen_action").AddParam("screen", screen).AddParam("action", action).Send();

    /// <summary>
    /// The inner chain is built first and then handed to AddMatchScore, so the score and the level
    /// come after the parameters listed here.
    /// </summary>
    public void SendGGameStart(KivoChessGame game, KivoChessMatch match) =>
        AddMatchScore(
                Create("g_game_start")
                    .AddParam("placement", game.StartPlacement)
                    .AddParam("difficulty", Name(match.DifficultyType))
                    .AddParam("board_settings", BoardSettings)
                    .AddParam("user_color", UserColor),
                game,
                match
            )
            .Send();

    public void SendGGameContinue(KivoChessGame game, KivoChessMatch match, string placement = "") =>
        AddMatchScore(
                Create("g_game_continue")
                    .AddParam("placement", game.StartPlacement)
                    .AddParam("difficulty", Name(match.DifficultyType))
                    .AddParam("user_color", UserColor)
                    .AddParam("board_settings", BoardSettings),
                game,
                match
            )
            .AddOptionalParam("placement", placement.Length > 0, placement)
            .Send();

    /// <summary>
    /// The playing time is added between the game data and the match score, as in the report of a
    /// finished game. Moving it would change the order of the parameters.
    /// </summary>
    public void SendGGameQuit(KivoChessGame game, KivoChessMatch match) =>
        AddMatchScore(
                AddGameData(Create("g_game_quit"), game, match).AddParam("time_1s", game.TimeInSeconds),
                game,
                match
            )
            .Send();

    public void SendGGameFinish(
        KivoChessGame game,
        KivoChessMatch match,
        ChessGameFinishType finishType,
        KivoChessGameWinner winner
    )
    {
        // The winner matters only for a checkmate, where any value other than Player counts as a
        // loss. A finish type that is not listed still sends the report, with an empty result and
        // reason.
        var (result, reason) = finishType switch
        {
            ChessGameFinishType.Checkmate => (winner == KivoChessGameWinner.Player ? "win" : "lose", "checkmate"),
            ChessGameFinishType.Stalemate => ("draw", "stalemate"),
            ChessGameFinishType.ThreeFoldsRepetition => ("draw", "repetition"),
            ChessGameFinishType.InsufficientMaterial => ("draw", "material"),
            ChessGameFinishType.FiftyMoveRule => ("draw", "50moves"),
            _ => ("", ""),
        };
        AddMatchScore(
                AddGameData(Create("g_game_finish"), game, match)
                    .AddParam("result", result)
                    .AddParam("reason", reason)
                    .AddParam("time_1s", game.TimeInSeconds),
                game,
                match
            )
            .Send();
    }

    /// <summary>
    /// Some parameters are sent only when they apply: colour and score only for the player's own
    /// moves, and the captured or promoted piece only if there is one.
    /// </summary>
    public void SendGMove(KivoChessGame game, KivoChessMatch match, ChessGameScoring gameScoring, PlayedMove move)
    {
        var done = move.Move;
        // A castling move towards a higher column is "0-0", and any other is "0-0-0". The value
        // stays null for all other moves, which lets the last three parameters below fall back to
        // the piece and its squares.
        var castle =
            done.Type == ChessMoveType.Castle
                ? (done.Move.End.Column > done.Move.Start.Column ? "0-0" : "0-0-0")
                : null;
        // A king can never be captured, so King stands for "nothing captured" and leaves out
        // eaten_figure. A mating move sends check 0 and checkmate 1, so the two are never both 1.
        // For castling, figure, field_from and field_to all carry the same notation instead of a
        // piece and squares.
        var sent = Create("g_move")
            .AddParam("difficulty", Name(match.DifficultyType))
            .AddParam("board_settings", BoardSettings)
            .AddOptionalParam("user_color", move.IsByPlayer, UserColor)
            .AddParam("whose_move", move.IsByPlayer ? "user" : "bot")
            .AddOptionalParam("delta_pawns", move.IsByPlayer, gameScoring.PositionScore)
            .AddParam("move_number", game.PairedMovesCountAnalytics)
            .AddOptionalParam(
                "eaten_figure",
                move.CapturedKindOrKing != ChessPieceType.King,
                Name(move.CapturedKindOrKing)
            )
            .AddParam("check", move is { IsCheck: true, IsCheckmate: false } ? 1 : 0)
            .AddParam("checkmate", move.IsCheckmate ? 1 : 0)
            .AddOptionalParam("promoting", done.Type == ChessMoveType.Promotion, Name(move.PromotionKindOrPawn))
            .AddParam("figure", castle ?? Name(move.MovedKind))
            .AddParam("field_from", castle ?? Name(done.Move.Start))
            .AddParam("field_to", castle ?? Name(done.Move.End));
        AddLevelData(sent, game, match).Send();
    }

    public void SendGHintNeeded(KivoChessGame game, KivoChessMatch match) => SendHint("g_hint_needed", game, match);

    public void SendGHintUse(KivoChessGame game, KivoChessMatch match) => SendHint("g_hint_use", game, match);

    /// <summary>
    /// The flag only selects the reason: "ad" for undos earned with an ad, "free" otherwise.
    /// </summary>
    public void SendGHintAdd(KivoChessGame game, KivoChessMatch match, bool ad) =>
        AddLevelData(
                Create("g_hint_add")
                    .AddParam("difficulty", Name(match.DifficultyType))
                    .AddParam("reason", ad ? "ad" : "free"),
                game,
                match
            )
            .Send();

    /// <summary>Reports that the player has received free undos, once for each player.</summary>
    public void TrySendGHintAddFree(KivoChessGame game, KivoChessMatch match)
    {
        // The flag belongs to the user profile, not to this object or to a game, so a new match
        // does not cause a second report.
        if (userProfile.IsFreeUndoEventSent)
            return;
        SendGHintAdd(game, match, ad: false);
        userProfile.IsFreeUndoEventSent = true;
    }

    /// <summary>
    /// Sends nothing if the last registered screen is neither the main screen nor the game screen.
    /// Call it before another screen is registered, or the placement is lost.
    /// </summary>
    public void TrySendGSettingsDisplay()
    {
        if (windows.LastRegisteredScreenId is Constants.ScreenId.MainScreen or Constants.ScreenId.GameScreen)
            Create("g_settings_display").AddParam("placement", windows.LastRegisteredScreenId).Send();
    }

    public void SendGSettingsAction(string action, string placement) =>
        Create("g_settings_action").AddParam("placement", placement).AddParam("action", action).Send();

    public void SendAppSettingsClick() => Create("app_settings_click").Send(withConsentParams: true);

    public void SendAppSettingsAboutClick() => Create("app_settings_about_click").Send(withConsentParams: true);

    public void SendGTutorialDisplay(int step) => Create("g_tutorial_display").AddParam("screen", $"{step}").Send();

    public void SendGTutorialAction(int step, string action) =>
        Create("g_tutorial_action").AddParam("screen", $"{step}").AddParam("action", action).Send();

    public void SendGTutorialFinish() => Create("g_tutorial_finish").Send();

    public void SendGDifficultyUnlocked(DifficultyType value) =>
        Create("g_difficulty_unlocked").AddParam("difficulty", Name(value)).Send();

    /// <summary>
    /// The content id joins the level in progress, which is one more than the finished levels, and
    /// the round. With 4 finished levels and round 2 it is "5_2".
    /// </summary>
    public void SendGInterAdsShowGameInProgress(bool isEmoji, int round) =>
        Create("g_game_message")
            .AddParam("type", isEmoji ? "ads_emotion" : "ads_animation")
            .AddParam("content_id", $"{gameProfile.TotalFinishedLevels + 1}_{round}")
            .Send();

    /// <summary>
    /// Sends at most one report: a total of 10 gives "solved10", and a total of 11 gives nothing. A
    /// second call with the same total would send the report again, so call it once for each
    /// finished round.
    /// </summary>
    public void SendSolved()
    {
        if (_solvedValues.Contains(gameProfile.TotalFinishedRounds))
            Create($"solved{gameProfile.TotalFinishedRounds}").Send();
    }

    public void SendEveryGame()
    {
        var rounds = gameProfile.TotalFinishedRounds;
        // One call can send several reports. After 30 rounds these are "every5game", "every10game"
        // and "every30game". The check for more than zero is needed because 0 is divisible by
        // every interval.
        foreach (var every in _everyGameValues)
            if (rounds > 0 && rounds % every == 0)
                Create($"every{every}game").Send();
    }

    /// <summary>
    /// Both hint reports have the same parameters and differ only in their name.
    /// </summary>
    private void SendHint(string name, KivoChessGame game, KivoChessMatch match) =>
        AddLevelData(Create(name).AddParam("difficulty", Name(match.DifficultyType)), game, match).Send();

    /// <summary>
    /// Adds the parameters that the reports of a quit and a finished game have in common, and
    /// returns the report so that the chain can go on.
    /// </summary>
    private KivoLaneAnalytics AddGameData(KivoLaneAnalytics sent, KivoChessGame game, KivoChessMatch match) =>
        sent.AddParam("difficulty", Name(match.DifficultyType))
            .AddParam("board_settings", BoardSettings)
            .AddParam("undos", game.UndoCount)
            .AddParam("user_color", UserColor)
            .AddParam("moves", game.PlayerMovesCount);

    /// <summary>Adds the score of the match to a report, and the starting position of a challenge.</summary>
    private KivoLaneAnalytics AddMatchScore(KivoLaneAnalytics sent, KivoChessGame game, KivoChessMatch match) =>
        AddLevelData(
                sent.AddParam("score_to_win", match.ScoreToWin)
                    .AddParam("round_number", match.GameScore.TotalGames)
                    .AddParam("rounds_won", match.GameScore.PlayerWins)
                    .AddParam("rounds_lose", match.GameScore.BotWins),
                game,
                match
            )
            .AddOptionalParam("fen", newModes.CurrentNewModesType == NewModesType.Challenges, game.StartingFEN);

    /// <summary>Adds the level to a report, but only for players who have levels or challenges.</summary>
    private KivoLaneAnalytics AddLevelData(KivoLaneAnalytics sent, KivoChessGame game, KivoChessMatch match) =>
        match.GameMode != GameMode.Tutorial && newModes.IsNewLevelsFlow
            ? sent.AddParam("level_num", game.Level)
                .AddParam("balance", game.Balance)
                .AddParam("bot_difficulty", match.Level?.Opponent ?? difficulties.GetValue())
            : sent;

    private static KivoLaneAnalytics Create(string name) => KivoLaneAnalytics.Create(name);

#pragma warning disable CA1308 // the names in reports are lower case
    /// <summary>
    /// Enum members become report values by their names in code, so White is sent as "white", and
    /// renaming a member changes what is reported. The invariant culture keeps the result
    /// independent of the device's language.
    /// </summary>
    private static string Name<T>(T value)
        where T : struct, Enum => value.ToString().ToLowerInvariant();
#pragma warning restore CA1308
}
