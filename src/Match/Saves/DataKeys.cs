using System.Globalization;

namespace KivoChess.Match;

/// <summary>
/// Names of the saved data. They must never change, because players' devices contain data under these names.
/// </summary>
public static class DataKeys
{
    // Names of files that contain one record each. The name for an older format is listed after the current one.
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

    // Keys of stored settings.
    public const string UserProfile = "TemplateProject.UserData.UserProfileManager";
    public const string StartUndoSet = "start_undo_set";
    public const string PlayerAvatarIndex = "player_avatar_index";

    /// <summary>Returns the key of the reminders that were shown in one game.</summary>
    public static string GetHintsReminderDataKey(int gameNumber) =>
        HintsReminderDataPrefix + gameNumber.ToString(CultureInfo.InvariantCulture);
}
