using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// This part animates the result: the game screen fades away around the board, and the board moves into its frame.
/// </summary>
public sealed partial class WinScreenView : IShowAnimation
{
    private const float WinAnimationDuration = 0.6f;
    private const float Pause = 0.4f;

    /// <summary>Scale of the board when it is lifted from the game screen.</summary>
    private const float LiftedBoardScale = 0.9f;

    /// <summary>Picture of the game screen at the end of the match.</summary>
    [Authored]
    private Afterimage _gameScreen = null!;

    [Authored]
    private Group[] _fading = [];

    [Authored]
    private Group _frame = null!;

    [Authored]
    private Node[] _crowns = [];

    [Authored]
    private Box _level = null!;

    [Authored]
    private Box _fieldRoot = null!;

    [Authored]
    private Node _confettiRoot = null!;

    /// <summary>Titles and scores, over which no confetti is drawn.</summary>
    [Authored]
    private Box[] _readable = [];

    [Authored]
    private Asset<ParticleSystemScaleSetter> _confetti;
    private Sequence? _winSequence;
    private Node? _board;

    /// <summary>
    /// Whether to show confetti: after a win, and after a draw if it leads to the next level. In events and the daily
    /// challenge, a draw does not.
    /// </summary>
    private bool HasConfetti =>
        _settings.IsWon || _settings is { Winner: KivoChessGameWinner.None, IsNewModes: true, Match.Level: null };

    public override void Show(bool playAnimation, Action? onComplete = null)
    {
        if (!playAnimation)
            _gameScreen.Hide();
        base.Show(playAnimation, playAnimation ? onComplete : () => ShowWidgets(isAnimated: false, onComplete));
    }

    public void PlayShow(Action showLogic, Action? onComplete)
    {
        showLogic();
        WinScreenAnimation(onComplete);
    }

    protected override void ShowLogic(Action? onComplete)
    {
        base.ShowLogic(null);
        ReserveSpaceForWidgets();
        LayOut();
        if (_board is null && !_settings.IsTutorial)
            _board = Service<GameController>().CopyTilesAndToWinField(_fieldRoot, keepScale: false);
        ShowFinalState();
        onComplete?.Invoke();
    }

    /// <summary>Also stops all animations, because a hidden window must not take input or open popups.</summary>
    protected override void HideLogic(Action? onComplete)
    {
        _winSequence?.Stop();
        _gameScreen.Hide();
        HideWidgets();
        base.HideLogic(onComplete);
    }

    protected override void OnDestroyed()
    {
        _winSequence?.Stop();
        base.OnDestroyed();
    }

    private void WinScreenAnimation(Action? onDone)
    {
        _winSequence?.Stop();
        foreach (var group in _fading)
            group.Opacity = 0;
        foreach (var crown in _crowns)
            crown.Scale = Vector2.Zero;
        _frame.Opacity = 0;

        _winSequence = new();
        _winSequence.Then(Eased(_gameScreen.Dissolve(WinAnimationDuration)));
        if (HasConfetti)
            _winSequence.Do(() => _confetti.Value.PlayFallingCopy(_confettiRoot, _readable));
        if (_settings.IsTutorial)
            _winSequence.Idle(Pause);
        else
            _winSequence.Then(Eased(_level.ScaleTo(PlaceBoardCopyAndGetScale() * LiftedBoardScale, Pause)));

        _winSequence.Then(Eased(_level.ScaleTo(1, WinAnimationDuration)));
        _winSequence.With(Eased(_level.OffsetTo(Vector2.Zero, WinAnimationDuration)).OnUpdate(MoveRaysToPreview));
        _winSequence.With(Eased(_frame.FadeTo(1, WinAnimationDuration)));
        foreach (var group in _fading)
            _winSequence.With(Eased(group.FadeTo(1, WinAnimationDuration)));
        foreach (var crown in _crowns)
            _winSequence.With(crown.ScaleTo(1, WinAnimationDuration).Ease(Eases.OutBack));
        _winSequence.OnDone(() =>
        {
            ShowFinalState();
            ShowWidgets(_settings.NeedAnimation, onDone);
        });

        static Tween Eased(Tween tween) => tween.Ease(AnimationUtils.DefaultCurve);
    }

    /// <summary>
    /// Places the copy of the board exactly over the board of the game. Returns the scale that is needed for this.
    /// </summary>
    private float PlaceBoardCopyAndGetScale()
    {
        GameController.PlaceOverBoard(_level, _fieldRoot);
        MoveRaysToPreview();
        return _level.Scale.X;
    }

    /// <summary>Sets the state in which the animation ends.</summary>
    private void ShowFinalState()
    {
        foreach (var group in _fading)
            group.Opacity = 1;
        foreach (var crown in _crowns)
            crown.Scale = Vector2.One;
        _frame.Opacity = 1;
        _level.Scale = Vector2.One;
        _level.Offset = Vector2.Zero;
        MoveRaysToPreview();
    }
}
