using System.Globalization;

namespace KivoChess.Match;

/// <summary>The names under which the game stores things. Players' devices keep them for ever.</summary>
public static class DataKeys
{
    // Files of the save store, one record each. Where a record changed, its earlier key stands below it.
    public const string GameSave = "game_save";
    public const string MatchSave = "match_save";
    public const string ProgressSave = "progress_save";
    public const string GameProfileSave = "game_profile_save";
    public const string GameProfileSave_v1 = "TemplateProject.GameData.GameProfileManager";
    public const string HintVisualData = "hint_visual_data_v1_1";
    public const string HintVisualDataV1 = "hint_visual_data";
    public const string TutorialData = "tutorial_data_v1_1";
    public const string TutorialData_v1 = "tutorial_data";
    public const string GameOptionsData = "gameoptions_data";
    private const string HintsReminderDataPrefix = "hints_reminder_data_";

    // Stored settings.
    public const string UserProfile = "TemplateProject.UserData.UserProfileManager";
    public const string StartUndoSet = "start_undo_set";
    public const string PlayerAvatarIndex = "player_avatar_index";

    /// <summary>Each game in which the player is reminded of the board aids has a record of its own.</summary>
    public static string GetHintsReminderDataKey(int gameNumber) =>
        HintsReminderDataPrefix + gameNumber.ToString(CultureInfo.InvariantCulture);
}
