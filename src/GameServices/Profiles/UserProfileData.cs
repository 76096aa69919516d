namespace KivoChess.GameServices;

/// <summary>The player's settings as they are stored: JSON, by these names. What a stored text lacks keeps its value from here.</summary>
public sealed class UserProfileData
{
    public bool IsSound = true;
    public bool IsMusic = true;

    /// <summary>The screen may lock by itself during a game.</summary>
    public bool IsAutolock;
    public bool IsVibration = true;

    /// <summary>Each move waits for the player's confirmation.</summary>
    public bool IsConfirmMoveActive = true;

    public bool IsDcEnabled;
    public bool IsLiveOpsEnabled;
    public bool IsTournamentsEnabled;

    /// <summary><see cref="DateTime.ToBinary"/> as decimal text.</summary>
    public string? InstallData;
    public string? InstallVersion;

    // These two happen once in the game's life.
    public bool IsShowNewMessageButton;
    public bool IsFreeUndoEventSent;
}
