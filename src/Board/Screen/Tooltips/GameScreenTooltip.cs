using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Board;

/// <summary>A bubble whose arrow moves to its target. A tap anywhere or the back key closes it.</summary>
public abstract class GameScreenTooltip : Component
{
    protected const float TooltipShowDuration = 0.3f;

    /// <summary>Tip of the arrow. The bubble is attached to it.</summary>
    [Authored]
    private Box _arrowTransform = null!;

    [Authored]
    private Group _canvasGroup = null!;

    /// <summary>
    /// Receives the tap that closes the tooltip. Without this button, the tap reaches the control below it.
    /// </summary>
    [Authored]
    private Button? _hideButton;

    private Tween? _sequence;

    [Authored]
    private LocalizedRichTextField _text = null!;

    [Authored]
    protected Box TooltipBody { get; private set; } = null!;

    protected abstract float MaxWidth { get; }

    /// <summary>Position at which the arrow points.</summary>
    protected abstract Vector3 Target { get; }

    /// <summary>Null without a game, for example when a test shows only this template.</summary>
    private static CameraController? Camera =>
        ProjectContext.TryGetInstance<CameraController>(out var camera) ? camera : null;

    public abstract void HideAnimated();

    /// <summary>Closes the tooltip with the back key. Returns false if it is hidden or just being animated.</summary>
    public bool TryOnEscape()
    {
        if (!Node.Active || _sequence is { Playing: true })
            return false;
        HideAnimated();
        return true;
    }

    protected override void OnCreated() => _hideButton?.Clicked += () => TryOnEscape();

    protected override void OnActivated() => Camera?.Fitted += OnBoardFitted;

    protected override void OnDeactivated() => Camera?.Fitted -= OnBoardFitted;

    /// <summary>Shows the tooltip and moves its arrow to the target.</summary>
    protected void Show(string textKey, Vector3 from)
    {
        Node.Active = true;
        _text.StartNow();
        _text.KeyProperty = textKey;
        FitBody();
        _arrowTransform.WorldPosition = from;
        _canvasGroup.Opacity = 0;
        Move(Target, 1, AnimationConstants.TutorialShowCurve);
    }

    /// <summary>Makes the bubble as wide as its text, up to the maximum width.</summary>
    protected virtual void FitBody()
    {
        var text = _text.Node.Get<Label>()!.PreferredWidth + TooltipBody.Get<Stack>()!.Padding.Width;
        TooltipBody.SetSize(Axis.Horizontal, MathF.Min(MaxWidth, MathF.Ceiling(text)));
    }

    protected void Hide(Vector3 to, Action? onHidden = null) => Move(to, 0, AnimationConstants.DefaultCurve, () =>
        {
            Node.Active = false;
            onHidden?.Invoke();
        });

    /// <summary>Moves the tooltip to the new position of its target, after the layout has changed.</summary>
    private void OnBoardFitted()
    {
        _sequence?.Finish();
        if (!Node.Active)
            return;
        FitBody();
        _arrowTransform.WorldPosition = Target;
    }

    private void Move(Vector3 to, float opacity, Ease curve, Action? onDone = null)
    {
        _sequence?.Stop();
        _sequence = new Sequence()
            .Then(_arrowTransform.MoveToWorld(to, TooltipShowDuration).Ease(curve))
            .With(_canvasGroup.FadeTo(opacity, TooltipShowDuration).Ease(curve))
            .EndWith(this)
            .OnDone(onDone);
    }
}
