using System.Numerics;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>A panel that comes from below on phones, and settles over the button that asked for it on tablets.</summary>
public sealed class DifficultySelectWindowView : AbstractWindowView, IShowAnimation, IHideAnimation
{
    private const float AnimationDuration = 0.3f;
    private const float Rise = 10, Margin = 16;

    [Authored] private DifficultySelectWindowButtonView[] _buttons = [];
    [Authored] private KivoButton[] _cancelButtons = [];
    [Authored] private Box _content = null!;
    [Authored] private Group _contentCanvasGroup = null!;
    [Authored] private Image _back = null!;
    [Authored] private Vector2 _showPos = new(0, Margin);

    private Tween? _running;

    public Box? TargetRect { get; set; }

    private Box Room => (Box)_content.Parent!;

    public void SetUnlocked(ProgressProvider progressProvider)
    {
        foreach (var button in _buttons) button.SetUnlocked(progressProvider);
    }

    public void Subscribe(Action<DifficultyType> onSelected, Action onCancel)
    {
        foreach (var button in _buttons) button.KivoButton.Subscribe(onSelected, button.Difficulty);
        foreach (var button in _cancelButtons) button.Subscribe(onCancel);
    }

    public override void OnOrientationChanged(KivoScreenOrientation orientation)
    {
        base.OnOrientationChanged(orientation);
        _running?.Finish();
        _content.Offset = RestingPlace();
    }

    public void PlayShow(Action showLogic, Action? onComplete)
    {
        _running?.Finish();
        showLogic();
        var place = RestingPlace();
        _back.Tint = Color.White.WithAlpha(0);
        _content.Offset = ScreenUtils.IsTablet ? place - new Vector2(0, Rise) : Below;
        _contentCanvasGroup.Opacity = ScreenUtils.IsTablet ? 0 : 1;
        Play(new Sequence()
            .Then(_back.TintTo(Color.White, AnimationDuration).Ease(AnimationUtils.HouseCurve))
            .With(_content.OffsetTo(place, AnimationDuration).Ease(AnimationUtils.HouseCurve))
            .With(_contentCanvasGroup.FadeTo(1, AnimationDuration).Ease(AnimationUtils.HouseCurve)), onComplete);
    }

    public void PlayHide(Action hideLogic, Action? onComplete)
    {
        _running?.Finish();
        var place = ScreenUtils.IsTablet ? _content.Offset - new Vector2(0, Rise) : Below;
        Play(new Sequence()
            .Then(_back.TintTo(Color.White.WithAlpha(0), AnimationDuration))
            .With(_content.OffsetTo(place, AnimationDuration).Ease(AnimationUtils.HouseCurve))
            .With(_contentCanvasGroup.FadeTo(ScreenUtils.IsTablet ? 0 : 1, AnimationDuration).Ease(AnimationUtils.HouseCurve)), () =>
        {
            hideLogic();
            onComplete?.Invoke();
        });
    }

    protected override void OnUnsubscribe()
    {
        foreach (var button in _buttons) button.KivoButton.UnsubscribeAll();
        foreach (var button in _cancelButtons) button.UnsubscribeAll();
    }

    /// <summary>Without an animation it is simply there.</summary>
    protected override void ShowLogic(Action? onComplete)
    {
        base.ShowLogic(null);
        _back.Tint = Color.White;
        (_content.Offset, _contentCanvasGroup.Opacity) = (RestingPlace(), 1);
        onComplete?.Invoke();
    }

    /// <summary>Navigation waits for the end, so it comes even if the window is destroyed on the way.</summary>
    private void Play(Sequence sequence, Action? done) => _running = sequence.RealTime().EndWith(this).OnEnd(done);

    /// <summary>Out of sight, below everything that the system covers.</summary>
    private Vector2 Below => new(0, -_content.Size.Y - Box.Size.Y * Room.Anchors.Min.Y);

    /// <summary>
    /// The middle of the button, or of the screen without one, as near as the whole panel can come to it. Where there is little room below the
    /// button, the panel ends just below it: the menu's tabs are not half covered.
    /// </summary>
    private Vector2 RestingPlace()
    {
        if (!ScreenUtils.IsTablet) return _showPos;
        var (room, half) = (Room.Rect, _content.Size * _content.Scale / 2);
        var middle = room.Center;
        if (TargetRect is { Alive: true } target)
        {
            middle = InRoom(target.Rect.Center);
            if (middle.Y - half.Y < room.Bottom + Margin) middle.Y = InRoom(new(0, target.Rect.Bottom)).Y - Margin + half.Y;

            Vector2 InRoom(Vector2 place) => Room.ToLocal(new(Vector2.Transform(place, target.ToWorld), 0));
        }
        var free = Vector2.Max(room.Size / 2 - half - new Vector2(Margin), Vector2.Zero);
        middle = Vector2.Clamp(middle, room.Center - free, room.Center + free);
        return middle - new Vector2(room.Center.X, room.Bottom + half.Y);
    }
}
