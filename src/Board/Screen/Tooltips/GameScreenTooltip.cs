using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Board;

/// <summary>A bubble with an arrow that moves to the place which it is about. A tap anywhere, or the back key, closes it.</summary>
public abstract class GameScreenTooltip : Component
{
    protected const float TooltipShowDuration = 0.3f;

    /// <summary>The arrow's tip. The bubble hangs on it.</summary>
    [Authored] private Box _arrowTransform = null!;
    [Authored] private Group _canvasGroup = null!;

    /// <summary>Takes the tap that closes a tooltip. Without it, the tap reaches what it was meant for.</summary>
    [Authored] private Button? _hideButton;

    private Tween? _sequence;

    [Authored] private LocalizedRichTextField _text = null!;
    [Authored] protected Box TooltipBody { get; private set; } = null!;

    /// <summary>How wide the bubble may be.</summary>
    protected abstract float MaxWidth { get; }

    /// <summary>What the arrow points at.</summary>
    protected abstract Vector3 Target { get; }

    /// <summary>None where a template is only looked at.</summary>
    private static CameraController? Camera => ProjectContext.TryGetInstance<CameraController>(out var camera) ? camera : null;

    public abstract void HideAnimated();

    /// <summary>Whether the back key was meant for the tooltip. While it comes or goes, it is not.</summary>
    public bool TryOnEscape()
    {
        if (!Node.Active || _sequence is { Playing: true }) return false;
        HideAnimated();
        return true;
    }

    protected override void OnCreated() => _hideButton?.Clicked += () => TryOnEscape();
    protected override void OnActivated() => Camera?.Fitted += OnBoardFitted;
    protected override void OnDeactivated() => Camera?.Fitted -= OnBoardFitted;

    /// <summary>Lets the arrow move to its target.</summary>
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

    /// <summary>The bubble is no wider than its text.</summary>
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

    /// <summary>The board and the buttons have other places now.</summary>
    private void OnBoardFitted()
    {
        _sequence?.Finish();
        if (!Node.Active) return;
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
