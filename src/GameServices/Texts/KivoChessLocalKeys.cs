/*
 * Turns states of the game, such as the end of a round, a tutorial step or a difficulty, into keys
 * of texts; it returns the keys and not the texts themselves. The nested classes group the keys by
 * the place where they are needed, and share two private helpers at the end: one selects a key by
 * difficulty, the other formats the number at the end of a key. Most states without a text give an
 * empty key, but GetTitleKey throws an exception. The result depends on the arguments alone,
 * except for the congratulations, which are drawn at random.
 */
using System.Globalization;
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.GameServices;

/// <summary>Keys of the texts that are selected in code. Templates contain the keys of all others.</summary>
public static class KivoChessLocalKeys
{
    public const string AboutAppVersion = "about_app_version";
    public const string GameScreenCongratulationCheckmate = "game_screen_congratulation_checkmate";
    public const string GameScreenCongratulationCheck = "game_screen_congratulation_check";
    /// <summary>
    /// Used for a checkmate at the end of a round, while the end of a match has its own pair of
    /// titles below. Draws share WinScreenTitleDraw in both cases.
    /// </summary>
    public const string RoundEndTitleWon = "round_end_title_won";
    public const string RoundEndTitleLost = "round_end_title_lost";
    public const string WinScreenTitleWon = "win_screen_title_won";
    public const string WinScreenTitleLost = "win_screen_title_lost";
    public const string WinScreenTitleDraw = "win_screen_title_draw";
    public const string WinScreenSubtitleCheckmate = "win_screen_subtitle_checkmate";
    public const string WinScreenSubtitleStalemate = "win_screen_subtitle_stalemate";
    public const string WinScreenSubtitleInsufficientMaterial = "win_screen_subtitle_insufficient_material";
    public const string WinScreenSubtitleThreefoldRepetition = "win_screen_subtitle_threefold_repetition";
    /// <summary>
    /// GetTitleKey pairs this subtitle with ChessGameFinishType.FiftyMoveRule.
    /// </summary>
    public const string WinScreenSubtitleRule = "win_screen_subtitle_rule";
    public const string GameScreenCheckTooltip = "game_screen_check_tooltip";
    public const string GameScreenCheckmateTooltip = "game_screen_checkmate_tooltip";
    public const string RestartButtonKey = "common_restart";
    public const string NewGameButtonKey = "common_button_new_game";
    public const string DynamicLevelKey = "common_button_dynamic_level";

    public static class Tutorial
    {
        /// <summary>
        /// Only the beginning of a key. GetTutorialKeyForStep appends a number that starts at 1.
        /// </summary>
        public const string TutorialStep = "tutorial_step_";
        public const string TutorialHintsStep = "tutorial_hints_step_";
        public const string TutorialStep6Title = "tutorial_step6_title";
        public const string TutorialChallengeZeroStep = "tutorial_new_mode_challenges_step_1";
        public const string TutorialStepFinishByCheckmate = "tutorial_finish_by_checkmate";
        private const string SubmitMoveToast = "tutorial_submit_move_toast";

        /// <summary>
        /// Steps count from 0, but the numbers in the keys count from 1. Steps 0 to 2 give
        /// tutorial_step_1 to tutorial_step_3, and steps 4 and 5 give tutorial_hints_step_1 and
        /// tutorial_hints_step_2. Steps 7 to 9 and those above 11 have no text and give an empty
        /// key, so a caller has to expect one.
        /// </summary>
        public static string GetTutorialKeyForStep(byte step) =>
            step switch
            {
                <= 2 => TutorialStep + Text(step + 1),
                3 => SubmitMoveToast,
                4 or 5 => TutorialHintsStep + Text(step - 3),
                6 => TutorialStep6Title,
                10 => TutorialChallengeZeroStep,
                11 => TutorialStepFinishByCheckmate,
                _ => "",
            };
    }

    /// <summary>
    /// A round and a match differ only in the titles for a checkmate, where a winner other than
    /// Player counts as a loss. For draws, GetResultKeys passes the type on to GetTitleKey. It
    /// recognises them by the range from Stalemate to FiftyMoveRule and so depends on the order of
    /// the enum: a new type within that range throws an exception until GetTitleKey has a case for
    /// it, while one outside the range gives empty keys.
    /// </summary>
    public static class Finish
    {
        public const string ToWinKey = "game_screen_games_to_win";
        public const string NextLevel = "win_screen_button_next";

        /// <summary>
        /// Returns the keys of the texts for the end of a round. Throws an exception for an unknown type of end.
        /// </summary>
        public static (string Title, string Subtitle) GetTitleKey(
            ChessGameFinishType finishType,
            KivoChessGameWinner winner
        ) =>
            finishType switch
            {
                ChessGameFinishType.Checkmate => (
                    winner == KivoChessGameWinner.Player ? RoundEndTitleWon : RoundEndTitleLost,
                    WinScreenSubtitleCheckmate
                ),
                ChessGameFinishType.Stalemate => (WinScreenTitleDraw, WinScreenSubtitleStalemate),
                ChessGameFinishType.ThreeFoldsRepetition => (WinScreenTitleDraw, WinScreenSubtitleThreefoldRepetition),
                ChessGameFinishType.InsufficientMaterial => (WinScreenTitleDraw, WinScreenSubtitleInsufficientMaterial),
                ChessGameFinishType.FiftyMoveRule => (WinScreenTitleDraw, WinScreenSubtitleRule),
                _ => throw new ArgumentOutOfRangeException(
                    nameof(finishType),
                    finishType,
                    "There is no text for this end of a game"
                ),
            };

        /// <summary>
        /// Returns the keys of the texts for the end of a match. They are empty for an unknown type of end.
        /// </summary>
        public static (string Title, string Subtitle) GetResultKeys(
            ChessGameFinishType finishType,
            KivoChessGameWinner winner
        ) =>
            finishType switch
            {
                ChessGameFinishType.Checkmate => (
                    winner == KivoChessGameWinner.Player ? WinScreenTitleWon : WinScreenTitleLost,
                    WinScreenSubtitleCheckmate
                ),
                >= ChessGameFinishType.Stalemate and <= ChessGameFinishType.FiftyMoveRule => GetTitleKey(
                    finishType,
                    winner
                ),
                _ => ("", ""),
            };

        /// <summary>
        /// A loss matters only in the new modes: there it gives common_restart, and otherwise
        /// win_screen_button_next. Outside them the key is common_button_new_game, whatever isLost
        /// says.
        /// </summary>
        public static string GetNewGameButtonKey(bool isNewModes, bool isLost) =>
            !isNewModes ? NewGameButtonKey
            : isLost ? RestartButtonKey
            : NextLevel;
    }

    public static class Settings
    {
        public const string CommonPrivacyPreferences = "common_privacy_preferences";
        public const string CommonDoNotSell = "common_do_not_sell";

        public static string GetPrivacyPreferencesKey(bool isUs) => isUs ? CommonDoNotSell : CommonPrivacyPreferences;
    }

    public static class GameScreen
    {
        /// <summary>
        /// Unlike the tutorial prefixes, this one has no underscore at its end, so the number
        /// follows directly, as in gamescreen_congratulation7.
        /// </summary>
        public const string GameScreenCongratulation = "gamescreen_congratulation";
        /// <summary>
        /// Highest number of a congratulation. Texts have to exist for all numbers from 1 up to
        /// this one, because each of them can be drawn.
        /// </summary>
        private const int CongratulationCount = 14;

        /// <summary>
        /// Draws a new number on every call, so a caller that needs the same text again has to keep
        /// the key. The upper bound of Next is exclusive, hence the + 1.
        /// </summary>
        public static string GetEmojiTextKey() =>
            GameScreenCongratulation + Text(World.Current.Random.Next(1, CongratulationCount + 1));
    }

    public static class Difficulties
    {
        public const string EasyKey = "main_screen_difficulty_easy";
        public const string MediumKey = "main_screen_difficulty_medium";
        public const string HardKey = "main_screen_difficulty_hard";
        public const string ExpertKey = "main_screen_difficulty_expert";

        public static string GetKeyForDifficulty(DifficultyType difficulty) =>
            GetKey(difficulty, EasyKey, MediumKey, HardKey, ExpertKey);
    }

    public static class ConfirmationRestartWindow
    {
        public const string NormalBodyKey = "restart_popup_body";
        public const string NewModesBodyKey = "restart_popup_body_new_modes";
    }

    public static class DifficultySelectWindow
    {
        public const string MediumReq = "main_screen_difficulties_description_medium";
        public const string HardReq = "main_screen_difficulties_description_hard";
        public const string ExpertReq = "main_screen_difficulties_description_expert";
        public const string MediumUnlocked = "win_screen_difficulties_popup_description_medium";
        public const string HardUnlocked = "win_screen_difficulties_popup_description_hard";
        public const string ExpertUnlocked = "win_screen_difficulties_popup_description_expert";

        /// <summary>
        /// Easy gives an empty key, just like an unknown difficulty, so the result has to be
        /// checked before a text is looked up.
        /// </summary>
        public static string GetUnlockedKey(DifficultyType difficulty) =>
            GetKey(difficulty, "", MediumUnlocked, HardUnlocked, ExpertUnlocked);

        /// <summary>Returns the text that says what the player has to win to unlock the difficulty.</summary>
        public static string GetReqKeyForDifficulty(DifficultyType difficulty) =>
            GetKey(difficulty, "", MediumReq, HardReq, ExpertReq);
    }

    /// <summary>
    /// The keys are passed by position and are all strings, so the compiler does not notice if two
    /// are swapped. A value outside the four difficulties gives an empty key instead of an
    /// exception.
    /// </summary>
    private static string GetKey(DifficultyType difficulty, string easy, string medium, string hard, string expert) =>
        difficulty switch
        {
            DifficultyType.Easy => easy,
            DifficultyType.Medium => medium,
            DifficultyType.Hard => hard,
            DifficultyType.Expert => expert,
            _ => "",
        };

    /// <summary>
    /// The invariant culture keeps the device's language settings out of the keys, which have to
    /// match exactly.
    /// </summary>
    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}
