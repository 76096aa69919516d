using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.GameServices;

public interface IScreenAutoLockStateProvider
{
    bool IsAutoLockEnabled { get; }
}

public interface IScreenAutoLockAdapter : IScreenAutoLockStateProvider
{
    void SetAutoLockEnabled(bool isEnabled);
    void SetAutoLockOptional(bool isOptional);
}

/// <summary>
/// Keeps the screen on during a game, unless the player has allowed it to lock. On other screens the system decides.
/// </summary>
public sealed class ScreenAutoLockAdapter : EInitializeBase, IScreenAutoLockAdapter
{
    public bool IsAutoLockEnabled { get; private set; }

    /// <summary>Whether the player's setting for the screen lock applies in the current scene.</summary>
    public bool IsAutoLockOptional { get; private set; }

    public bool IsAutoLockActive => !IsAutoLockOptional || IsAutoLockEnabled;

    public void SetAutoLockEnabled(bool isEnabled)
    {
        IsAutoLockEnabled = isEnabled;
        UpdateSleepTimeout();
    }

    public void SetAutoLockOptional(bool isOptional)
    {
        IsAutoLockOptional = isOptional;
        UpdateSleepTimeout();
    }

    public void UpdateSleepTimeout() => World.Current.Window.KeepAwake = !IsAutoLockActive;

    protected override void OnInitialize()
    {
        var profile = Service<UserProfileManager>();
        SetAutoLockEnabled(profile.IsAutolock);
        profile.IsAutolockChanged += SetAutoLockEnabled;
        SetInitialized();
    }
}
