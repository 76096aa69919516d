using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Board;

public enum ToastSetUpTheBoardAction { None, SetUpTheBoard, Later }

/// <summary>The lesson's texts. One card is to be seen at a time: the next one comes when the last has left.</summary>
public sealed class TutorialToastRoot : Component, IDisposable
{
    /// <summary>The number of the text that offers to set up the board.</summary>
    public const byte SetUpTheBoardToast = 5;

    [Authored] private TutorialToast _tutorialToastText = null!;
    [Authored] private TutorialToastSetUpTheBoard _tutorialToastSetUpTheBoard = null!;
    private GameScreenVc _screen = null!;
    private TutorialToast? _shown;
    private bool _isHiding;
    private Action? _next;

    /// <summary>What the player answers to the offer.</summary>
    public event Action<ToastSetUpTheBoardAction>? SetUpTheBoardAction;

    public void Init(GameScreenVc screen)
    {
        _screen = screen;
        _tutorialToastSetUpTheBoard.Node.Get<LessonPlace>()!.Follow(screen.SetUpToastPlace);
        _tutorialToastSetUpTheBoard.Subscribe(() => ReportAnswer(ToastSetUpTheBoardAction.SetUpTheBoard), () => ReportAnswer(ToastSetUpTheBoardAction.Later));
    }

    /// <param name="toast">As the texts are numbered; see <see cref="KivoChessLocalKeys.Tutorial.GetTutorialKeyForStep"/>.</param>
    /// <param name="parameter">Such as the square to touch.</param>
    /// <param name="below">The square above which a large board shows the text. Null shows it in its place on the game screen, like on phones.</param>
    public void ShowTutorialToast(byte toast, string parameter = "", ChessSquare? below = null) => Hide(() =>
    {
        var place = _tutorialToastText.Node.Get<LessonPlace>()!;
        if (below is { } square && ScreenUtils.IsTablet) place.FollowAbove(square, _screen.ToastPlace);
        else place.Follow(_screen.ToastPlace);
        _shown = toast == SetUpTheBoardToast ? _tutorialToastSetUpTheBoard : _tutorialToastText;
        _shown.ShowWithText(KivoChessLocalKeys.Tutorial.GetTutorialKeyForStep(toast), parameter);
    });

    /// <param name="onHidden">Comes when no card is to be seen, unless something else is asked for before.</param>
    public void Hide(Action? onHidden = null)
    {
        _next = onHidden;
        if (_isHiding) return;
        if (_shown is null) OnHidden();
        else
        {
            _isHiding = true;
            _shown.HideAnimated(OnHidden);
        }
    }

    private void OnHidden()
    {
        (_shown, _isHiding) = (null, false);
        var next = _next;
        _next = null;
        next?.Invoke();
    }

    public void Dispose() => _tutorialToastSetUpTheBoard.Unsubscribe();

    private void ReportAnswer(ToastSetUpTheBoardAction answer) => SetUpTheBoardAction?.Invoke(answer);
}
