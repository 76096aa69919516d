using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>An event's banner jumps into its place, and fades away. Only one movement runs, and only the last callback given is called.</summary>
public sealed class DefaultBannerAnimation(Node banner, Group? canvasGroup, float hideAnimationTime = 0.3f, float showAnimationTime = 0.3f) : IBannerAnimation
{
    private const float StartScale = 0.5f, HighestScale = 1.05f, StartOpacity = 0.15f, Rise = 0.7f;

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
        banner.Scale = new(StartScale);
        var sequence = new Sequence();
        if (_canvasGroup is not null)
        {
            (_canvasGroup.Opacity, _canvasGroup.TakesTouches) = (StartOpacity, false);
            sequence.Then(_canvasGroup.FadeTo(1, showAnimationTime).Ease(Eases.Linear));
        }
        sequence.At(0, banner.ScaleTo(HighestScale, showAnimationTime * Rise).Ease(Eases.Linear))
            .At(showAnimationTime * Rise, banner.ScaleTo(1, showAnimationTime * (1 - Rise)).Ease(Eases.Linear));
        Play(sequence, Shown);
    }

    public void Hide(bool animated, Action? callback)
    {
        DoFinalize();
        _callback = callback;
        if (!banner.Active || !animated || _canvasGroup is null)
        {
            Hidden();
            return;
        }
        (_canvasGroup.Opacity, _canvasGroup.TakesTouches) = (1, false);
        Play(new Sequence().Then(_canvasGroup.FadeTo(0, hideAnimationTime).Ease(Eases.InOutQuad)), Hidden);
    }

    public void DoFinalize() => _sequence.SafeKill(complete: true);

    private void Play(Sequence sequence, Action done) => _sequence = sequence.Ease(Eases.Linear).RealTime().EndWith(banner).OnDone(done);

    private void Shown()
    {
        SetGroup(1);
        (banner.Active, banner.Scale) = (true, Vector2.One);
        Finish();
    }

    private void Hidden()
    {
        SetGroup(0);
        banner.Active = false;
        Finish();
    }

    private void SetGroup(float opacity)
    {
        if (_canvasGroup is not null) (_canvasGroup.Opacity, _canvasGroup.TakesTouches) = (opacity, true);
    }

    private void Finish()
    {
        _sequence = null;
        var callback = _callback;
        _callback = null;
        callback?.Invoke();
    }
}
