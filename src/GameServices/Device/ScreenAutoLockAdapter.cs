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

/// <summary>During a game the screen stays on, unless the player has allowed it to lock. Everywhere else the system decides.</summary>
public sealed class ScreenAutoLockAdapter : EInitializeBase, IScreenAutoLockAdapter
{
    public bool IsAutoLockEnabled { get; private set; }

    /// <summary>The present scene lets the player's setting decide.</summary>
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
