using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Something that keeps clear of notches and system bars.</summary>
public interface ISafeArea
{
    event Action? Applied;
    bool IsApplied { get; }
    void Apply();
}

/// <summary>What windows ask to fit the screen. It looks once a frame whether the screen has changed.</summary>
public abstract class SafeAreaBase : Component, ISafeArea, ILateHook
{
    private Rect _lastArea;
    private Vector2 _lastSize;

    public event Action? Applied;
    public bool IsApplied { get; protected set; }

    public abstract void Apply();

    /// <summary>The device was turned, and this is how it is held now.</summary>
    public virtual void OnRotate(KivoScreenOrientation orientation) { }

    /// <summary>To be called by every <see cref="Apply"/> that did its work.</summary>
    protected void MarkAsApplied()
    {
        (_lastArea, _lastSize) = (ScreenUtils.SafeArea, World.Screen.Pixels);
        IsApplied = true;
        Applied?.Invoke();
    }

    void ILateHook.OnLate()
    {
        if (ScreenUtils.SafeArea != _lastArea || World.Screen.Pixels != _lastSize) Apply();
    }
}
