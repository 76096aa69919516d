using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Moves a banner in and out.</summary>
public interface IBannerAnimation
{
    void Show(bool animated, Action? callback);
    void Hide(bool animated, Action? callback);

    /// <summary>Brings what is running to its end at once.</summary>
    void DoFinalize();
}

/// <summary>
/// A banner settles into its place from a little nearer, and fades away. Only one movement runs, and only the last
/// callback given is called.
/// </summary>
public sealed class DefaultBannerAnimation(Node banner, Group? canvasGroup) : IBannerAnimation
{
    public const float AnimationShowBanner = 0.8f, AnimationHideLoadingBanner = 0.8f;
    private const float StartScale = 1.3f;

    private readonly Group? _canvasGroup = canvasGroup ?? banner.GetBelow<Group>();
    private Action? _callback;
    private Tween? _sequence;

    public void Show(bool animated, Action? callback)
    {
        DoFinalize();
        _callback = callback;
        if (banner.Active || !animated)
        {
            Shown();
            return;
        }
        banner.Active = true;
        var sequence = new Sequence().Then(banner.ScaleTo(banner.Scale, AnimationShowBanner).Ease(Eases.Linear).From(banner.Scale * StartScale));
        if (_canvasGroup is not null) sequence.With(Fade(from: 0, to: 1, AnimationShowBanner));
        Play(sequence, Shown);
    }

    public void Hide(bool animated, Action? callback)
    {
        DoFinalize();       // or a movement in would bring the banner back
        _callback = callback;
        if (banner.Active && animated && _canvasGroup is not null) Play(new Sequence().Then(Fade(from: 1, to: 0, AnimationHideLoadingBanner)), Hidden);
        else Hidden();
    }

    /// <summary>Lets one part of the banner take the place of another.</summary>
    public void ChangeView(Node from, Node to, Action? activateTo, Action? callback)
    {
        if (to.Active && !from.Active)
        {
            callback?.Invoke();
            return;
        }
        DoFinalize();
        _callback = callback;
        Play(new Sequence().Then(Fade(from: 1, to: 0, AnimationHideLoadingBanner)).Do(() =>
        {
            from.Active = false;
            to.Active = true;
            activateTo?.Invoke();
        }).Then(_canvasGroup!.FadeTo(1, AnimationShowBanner).Ease(Eases.Linear)), Finish);
    }

    public void DoFinalize() => _sequence.SafeKill(complete: true);

    private Tween Fade(float from, float to, float seconds)
    {
        _canvasGroup!.TakesTouches = false;
        return _canvasGroup.FadeTo(to, seconds).Ease(Eases.Linear).From(from);
    }

    private void Play(Sequence sequence, Action done) => _sequence = sequence.Ease(Eases.InOutQuad).RealTime().EndWith(banner).OnDone(done);

    private void Shown()
    {
        SetGroup(opacity: 1);
        banner.Active = true;
        banner.Scale = new(1);
        Finish();
    }

    private void Hidden()
    {
        SetGroup(opacity: 0);
        banner.Active = false;
        Finish();
    }

    private void SetGroup(float opacity)
    {
        if (_canvasGroup is null) return;
        _canvasGroup.Opacity = opacity;
        _canvasGroup.TakesTouches = true;
    }

    private void Finish()
    {
        _sequence = null;
        var callback = _callback;
        _callback = null;
        callback?.Invoke();
    }
}
