using System.Numerics;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// The panel with the difficulties. On phones it comes from below. On tablets it appears over the menu's buttons, or
/// over the button that opened it.
/// </summary>
public sealed class DifficultySelectWindowView : AbstractWindowView, IShowAnimation, IHideAnimation, ILateFrameHook
{
    private const float AnimationDuration = 0.3f;
    private const float RiseDistance = 10;
    private const float Margin = 16;
    private const float PanelWidth = 359;

    [Authored]
    private DifficultySelectWindowButtonView[] _buttons = [];

    [Authored]
    private KivoButton[] _cancelButtons = [];

    [Authored]
    private Box _content = null!;

    [Authored]
    private Group _contentCanvasGroup = null!;

    [Authored]
    private Image _back = null!;

    [Authored]
    private Vector2 _showPos = new(0, Margin);

    private Tween? _animation;

    /// <summary>Scale of the panel over the menu, whose buttons are larger on tablets. Over a result it is 1.</summary>
    private float _menuScale = 1;

    /// <summary>Size of the screen in the last frame.</summary>
    private Vector2 _lastScreenSize;

    public Box? TargetRect { get; set; }

    /// <summary>
    /// The card with the menu's buttons, which the panel covers on tablets. Null outside of the menu.
    /// </summary>
    public Box? MenuSheet { get; set; }

    private Box ContentParent => (Box)_content.Parent!;

    public void SetUnlocked(ProgressProvider progressProvider)
    {
        foreach (var button in _buttons)
            button.SetUnlocked(progressProvider);
    }

    public void Subscribe(Action<DifficultyType> onSelected, Action onCancel)
    {
        foreach (var button in _buttons)
            button.KivoButton.Subscribe(onSelected, button.Difficulty);
        foreach (var button in _cancelButtons)
            button.Subscribe(onCancel);
    }

    public void PlayShow(Action showLogic, Action? onComplete)
    {
        _animation?.Finish();
        _lastScreenSize = World.Screen.Pixels;
        showLogic();
        var place = GetShownPosition();
        _back.Tint = Color.White.WithAlpha(0);
        _content.Offset = ScreenUtils.IsTablet ? place - new Vector2(0, RiseDistance) : HiddenPosition;
        _contentCanvasGroup.Opacity = ScreenUtils.IsTablet ? 0 : 1;
        Play(
            new Sequence()
                .Then(_back.TintTo(Color.White, AnimationDuration).Ease(AnimationUtils.DefaultCurve))
                .With(_content.OffsetTo(place, AnimationDuration).Ease(AnimationUtils.DefaultCurve))
                .With(_contentCanvasGroup.FadeTo(1, AnimationDuration).Ease(AnimationUtils.DefaultCurve)),
            onComplete
        );
    }

    public void PlayHide(Action hideLogic, Action? onComplete)
    {
        _animation?.Finish();
        var place = ScreenUtils.IsTablet ? _content.Offset - new Vector2(0, RiseDistance) : HiddenPosition;
        Play(
            new Sequence()
                .Then(_back.TintTo(Color.White.WithAlpha(0), AnimationDuration))
                .With(_content.OffsetTo(place, AnimationDuration).Ease(AnimationUtils.DefaultCurve))
                .With(
                    _contentCanvasGroup
                        .FadeTo(ScreenUtils.IsTablet ? 0 : 1, AnimationDuration)
                        .Ease(AnimationUtils.DefaultCurve)
                ),
            () =>
            {
                hideLogic();
                onComplete?.Invoke();
            }
        );
    }

    /// <summary>
    /// Keeps the panel over the menu's buttons while the window is resized. Its animation ends at once then.
    /// </summary>
    void ILateFrameHook.OnLateFrame()
    {
        if (!ScreenUtils.IsTablet)
            return;
        if (_lastScreenSize != World.Screen.Pixels)
        {
            _lastScreenSize = World.Screen.Pixels;
            _animation?.Finish();
            World.LayOutNow(); // otherwise the panel would be in the old place for one frame
        }
        if (_animation is not { Playing: true })
            _content.Offset = GetShownPosition();
    }

    protected override void OnCreated() => _menuScale = _content.Scale.X;

    protected override void OnUnsubscribe()
    {
        foreach (var button in _buttons)
            button.KivoButton.UnsubscribeAll();
        foreach (var button in _cancelButtons)
            button.UnsubscribeAll();
    }

    /// <summary>Shows the panel in its final state, without an animation.</summary>
    protected override void ShowLogic(Action? onComplete)
    {
        base.ShowLogic(null);
        _back.Tint = Color.White;
        _content.Offset = GetShownPosition();
        _contentCanvasGroup.Opacity = 1;
        onComplete?.Invoke();
    }

    /// <summary>
    /// Plays an animation. The callback is called even if the window is destroyed, because the navigation waits for it.
    /// </summary>
    private void Play(Sequence sequence, Action? done) => _animation = sequence.RealTime().EndWith(this).Finally(done);

    /// <summary>Position below the visible part of the screen.</summary>
    private Vector2 HiddenPosition => new(0, -_content.Size.Y - Box.Size.Y * ContentParent.Anchors.Min.Y);

    /// <summary>
    /// Returns the final position of the panel: at the bottom on phones, over the menu's buttons on tablets, otherwise
    /// over the button that opened it.
    /// </summary>
    private Vector2 GetShownPosition()
    {
        if (!ScreenUtils.IsTablet)
            return _showPos;
        var room = ContentParent.Rect;
        Rect? button = TargetRect is { Alive: true } ? RectInContentParent(TargetRect) : null;
        _content.Scale = new(MenuSheet is null ? 1 : _menuScale);
        var middle =
            MenuSheet is { Alive: true } ? GetMiddleOverMenu(RectInContentParent(MenuSheet), button, room)
            : button is { } target ? GetMiddleOverResult(target)
            : room.Center;
        var half = HalfSize;
        var free = Vector2.Max(room.Size / 2 - half - new Vector2(Margin), Vector2.Zero);
        middle = Vector2.Clamp(middle, room.Center - free, room.Center + free);
        return middle - new Vector2(room.Center.X, room.Bottom + half.Y);
    }

    private Vector2 GetMiddleOverMenu(Rect sheet, Rect? button, Rect room)
    {
        // In a tall window the menu's card is as wide as the window.
        var isCard = sheet.Width < 0.9f * room.Width;
        _content.SetSize(Axis.Horizontal, isCard ? sheet.Width / _menuScale : PanelWidth);
        var middle = sheet.Center;
        if (isCard)
            middle.Y = MathF.Max(middle.Y, sheet.Bottom + HalfSize.Y);
        else if (button is { } above && middle.Y - HalfSize.Y < above.Bottom - Margin)
            middle.Y = above.Bottom - Margin + HalfSize.Y; // otherwise the panel would half cover the menu's tabs
        return middle;
    }

    /// <summary>Covers the buttons of a result, but not the score above them if there is enough space below.</summary>
    private Vector2 GetMiddleOverResult(Rect button)
    {
        _content.SetSize(Axis.Horizontal, PanelWidth);
        return new(button.Center.X, button.Top + Margin - HalfSize.Y);
    }

    private Vector2 HalfSize => _content.Size * _content.Scale / 2;

    /// <summary>Returns the rectangle of a box from another window, in the units of the panel's parent.</summary>
    private Rect RectInContentParent(Box box)
    {
        var (low, high) = (Place(box.Rect.Left, box.Rect.Bottom), Place(box.Rect.Right, box.Rect.Top));
        // Left and right are swapped in mirrored Arabic windows.
        return Rect.Between(MathF.Min(low.X, high.X), low.Y, MathF.Max(low.X, high.X), high.Y);

        Vector2 Place(float x, float y) => ContentParent.ToLocal(new(Vector2.Transform(new(x, y), box.ToWorld), 0));
    }
}
