namespace KivoChess.GameServices;

/// <summary>
/// The player's settings, saved as JSON with these names. A missing value gets its default from here.
/// </summary>
public sealed class UserProfileData
{
    public bool IsSound = true;
    public bool IsMusic = true;

    /// <summary>Whether the screen may lock by itself during a game.</summary>
    public bool IsAutolock;
    public bool IsVibration = true;

    /// <summary>Whether the player has to confirm each move.</summary>
    public bool IsConfirmMoveActive = true;

    public bool IsDcEnabled;
    public bool IsLiveOpsEnabled;
    public bool IsTournamentsEnabled;

    /// <summary>
    /// Date of the installation in the format of <see cref="DateTime.ToBinary"/>, as a decimal number.
    /// </summary>
    public string? InstallData;
    public string? InstallVersion;

    // These two values never become false again.
    public bool IsShowNewMessageButton;
    public bool IsFreeUndoEventSent;
}
