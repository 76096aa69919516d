using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Animates how a banner appears and disappears.</summary>
public interface IBannerAnimation
{
    void Show(bool animated, Action? callback);
    void Hide(bool animated, Action? callback);

    /// <summary>Finishes the running animation at once.</summary>
    void DoFinalize();
}

/// <summary>
/// Base class for banner animations. Only one animation runs at a time, and only the last callback is called.
/// </summary>
public abstract class BannerAnimationBase(Node banner, Group? canvasGroup) : IBannerAnimation
{
    private Action? _callback;
    private Tween? _sequence;

    protected Node Banner => banner;
    protected Group? CanvasGroup { get; } = canvasGroup ?? banner.GetBelow<Group>();

    public void Show(bool animated, Action? callback)
    {
        FinishPrevious(callback);
        if (banner.Active || !animated)
        {
            OnShown();
            return;
        }
        banner.Active = true;
        Play(CreateShowTween(), OnShown);
    }

    public void Hide(bool animated, Action? callback)
    {
        FinishPrevious(callback);
        if (banner.Active && animated && CanvasGroup is { } group)
            Play(CreateHideTween(group), OnHidden);
        else
            OnHidden();
    }

    public void DoFinalize() => _sequence.SafeKill(complete: true);

    protected abstract Tween CreateShowTween();
    protected abstract Tween CreateHideTween(Group group);

    /// <summary>
    /// Finishes the running animation before the next one. Otherwise the end of a show animation would make a hidden
    /// banner visible again.
    /// </summary>
    protected void FinishPrevious(Action? callback)
    {
        DoFinalize();
        _callback = callback;
    }

    protected void Play(Tween movement, Action done) => _sequence = movement.RealTime().EndWith(banner).OnDone(done);

    protected void Finish()
    {
        _sequence = null;
        var callback = _callback;
        _callback = null;
        callback?.Invoke();
    }

    private void OnShown() => ApplyFinalState(isShown: true);

    private void OnHidden() => ApplyFinalState(isShown: false);

    private void ApplyFinalState(bool isShown)
    {
        if (CanvasGroup is { } group)
        {
            group.Opacity = isShown ? 1 : 0;
            group.TakesTouches = true;
        }
        banner.Active = isShown;
        if (isShown)
            banner.Scale = new(1);
        Finish();
    }
}
