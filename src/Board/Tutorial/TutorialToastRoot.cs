using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Board;

public enum ToastSetUpTheBoardAction
{
    None,
    SetUpTheBoard,
    Later,
}

/// <summary>
/// Shows the tutorial's texts, one card at a time. The next card appears when the previous one is hidden.
/// </summary>
public sealed class TutorialToastRoot : Component, IDisposable
{
    /// <summary>Number of the text that offers the board options.</summary>
    public const byte SetUpTheBoardToast = 5;

    [Authored]
    private TutorialToast _tutorialToastText = null!;

    [Authored]
    private TutorialToastSetUpTheBoard _tutorialToastSetUpTheBoard = null!;
    private GameScreenVc _screen = null!;
    private TutorialToast? _shown;
    private bool _isHiding;
    private Action? _next;

    /// <summary>Raised when the player has answered whether to open the board options.</summary>
    public event Action<ToastSetUpTheBoardAction>? SetUpTheBoardAction;

    public void Init(GameScreenVc screen)
    {
        _screen = screen;
        _tutorialToastSetUpTheBoard.Node.Get<LessonPlace>()!.Follow(screen.SetUpToastPlace);
        _tutorialToastSetUpTheBoard.Subscribe(
            () => ReportAnswer(ToastSetUpTheBoardAction.SetUpTheBoard),
            () => ReportAnswer(ToastSetUpTheBoardAction.Later)
        );
    }

    /// <param name="toast">
    /// Number of the text; see <see cref="KivoChessLocalKeys.Tutorial.GetTutorialKeyForStep"/>.
    /// </param>
    /// <param name="parameter">Replaces {0} in the text, for example with the square to touch.</param>
    /// <param name="below">
    /// The square that is below the text on large boards. If it is null, and always on phones, the text has its usual
    /// position.
    /// </param>
    public void ShowTutorialToast(byte toast, string parameter = "", ChessSquare? below = null) =>
        Hide(() =>
        {
            var place = _tutorialToastText.Node.Get<LessonPlace>()!;
            if (below is { } square && ScreenUtils.IsTablet)
                place.FollowAbove(square, _screen.ToastPlace);
            else
                place.Follow(_screen.ToastPlace);
            _shown = toast == SetUpTheBoardToast ? _tutorialToastSetUpTheBoard : _tutorialToastText;
            _shown.ShowWithText(KivoChessLocalKeys.Tutorial.GetTutorialKeyForStep(toast), parameter);
        });

    /// <param name="onHidden">
    /// Called when no card is visible any more. A later call of this method replaces the callback.
    /// </param>
    public void Hide(Action? onHidden = null)
    {
        _next = onHidden;
        if (_isHiding)
            return;
        if (_shown is null)
            OnHidden();
        else
        {
            _isHiding = true;
            _shown.HideAnimated(OnHidden);
        }
    }

    private void OnHidden()
    {
        _shown = null;
        _isHiding = false;
        var next = _next;
        _next = null;
        next?.Invoke();
    }

    public void Dispose() => _tutorialToastSetUpTheBoard.Unsubscribe();

    private void ReportAnswer(ToastSetUpTheBoardAction answer) => SetUpTheBoardAction?.Invoke(answer);
}
