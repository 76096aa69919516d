using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>A card with a text of the tutorial. It appears from below and disappears upwards.</summary>
public class TutorialToast : Component
{
    [Authored]
    private Box _card = null!;

    [Authored]
    private Group _canvasGroup = null!;

    [Authored]
    private ParametrizedLocalizedRichTextField _text = null!;
    private Tween? _sequence;

    /// <param name="key">Localization key of the text.</param>
    /// <param name="parameter">Replaces {0} in the text.</param>
    public void ShowWithText(string key, string parameter)
    {
        _sequence?.Stop();
        Node.Active = true;
        _text.SetKeyAndParameters(key, parameter);
        _canvasGroup.Interactable = true;
        _sequence = Move(-TutorialConstants.ToastPosOffset, 0, 0, 1, AnimationConstants.TutorialShowCurve);
    }

    /// <summary>Hides the card. Its buttons are disabled at once.</summary>
    public void HideAnimated(Action? onComplete = null)
    {
        _sequence?.Stop();
        _canvasGroup.Interactable = false;
        _sequence = Move(0, TutorialConstants.ToastPosOffset, 1, 0, AnimationConstants.DefaultCurve)
            .OnDone(() =>
            {
                Node.Active = false;
                onComplete?.Invoke();
            });
    }

    private Tween Move(float from, float to, float opacityBefore, float opacity, Ease curve) =>
        new Sequence()
            .Then(_card.OffsetYTo(to, TutorialConstants.ToastMoveDuration).From(from).Ease(curve))
            .With(_canvasGroup.FadeTo(opacity, TutorialConstants.ToastMoveDuration).From(opacityBefore).Ease(curve))
            .EndWith(this);
}
