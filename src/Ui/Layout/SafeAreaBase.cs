using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>A component that avoids notches and system bars.</summary>
public interface ISafeArea
{
    event Action? Applied;
    bool IsApplied { get; }
    void Apply();
}

/// <summary>
/// Base class for components that fit a window to the screen. Checks in every frame whether the screen has changed.
/// </summary>
public abstract class SafeAreaBase : Component, ISafeArea, ILateFrameHook
{
    private Rect _lastArea;
    private Vector2 _lastSize;

    public event Action? Applied;
    public bool IsApplied { get; protected set; }

    public abstract void Apply();

    /// <summary>Called after the device was rotated, with the new orientation.</summary>
    public virtual void OnRotate(KivoScreenOrientation orientation) { }

    /// <summary>Must be called at the end of every successful <see cref="Apply"/>.</summary>
    protected void MarkAsApplied()
    {
        _lastArea = ScreenUtils.SafeArea;
        _lastSize = World.Screen.Pixels;
        IsApplied = true;
        Applied?.Invoke();
    }

    void ILateFrameHook.OnLateFrame()
    {
        if (ScreenUtils.SafeArea != _lastArea || World.Screen.Pixels != _lastSize)
            Apply();
    }
}
