using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>How the result appears: the board stays where it was while everything else goes, and then flies into its frame.</summary>
public sealed partial class WinScreenView : IShowAnimation, IHideAnimation
{
    private const float WinAnimationDuration = 0.6f;
    private const float Pause = 0.4f;

    /// <summary>The board gets a little smaller when it comes off the table.</summary>
    private const float LiftedScale = 0.9f;

    /// <summary>As fractions of the screen: just above it.</summary>
    private static readonly Vector2 _confettiPlace = new(0.5f, 1.1f);

    [Authored] private Image _white = null!;
    [Authored] private Group[] _fading = [];
    [Authored] private Group _frame = null!;
    [Authored] private Node[] _crowns = [];
    [Authored] private Box _level = null!, _fieldRoot = null!;
    [Authored] private Node _confettiRoot = null!;
    [Authored] private Asset<ParticleSystemScaleSetter> _confetti;
    private Sequence? _winSequence;
    private Node? _board;

    private bool IsConfettiDue => _settings.IsWon || _settings is { Winner: KivoChessGameWinner.None, IsNewModes: true };

    public void PlayShow(Action showLogic, Action? onComplete)
    {
        showLogic();
        WinScreenAnimation(onComplete);
    }

    /// <summary>What was still to come does not: neither input nor popups may come to a window that has gone.</summary>
    public void PlayHide(Action hideLogic, Action? onComplete)
    {
        hideLogic();
        onComplete?.Invoke();
    }

    protected override void ShowLogic(Action? onComplete)
    {
        base.ShowLogic(null);
        LayOut();
        if (_board is null && !_settings.IsTutorial) _board = ProjectContext.GetInstance<GameController>()!.CopyTilesAndToWinField(_fieldRoot, keepScale: false);
        Rest();
        onComplete?.Invoke();
    }

    protected override void HideLogic(Action? onComplete)
    {
        _winSequence?.Stop();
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
        foreach (var group in _fading) group.Opacity = 0;
        foreach (var crown in _crowns) crown.Scale = Vector2.Zero;
        _frame.Opacity = 0;
        _white.Node.Active = true;
        _white.Color = Color.White;

        _winSequence = new();
        _winSequence.Then(Eased(_white.FadeTo(0, WinAnimationDuration)));
        if (!_settings.IsTutorial) _winSequence.With(Eased(LiftBoard()));
        if (IsConfettiDue) _winSequence.Do(PlayConfetti);
        _winSequence.Idle(Pause);

        _winSequence.Then(Eased(_level.ScaleTo(1, WinAnimationDuration)));
        _winSequence.With(Eased(_level.OffsetTo(Vector2.Zero, WinAnimationDuration)).OnUpdate(FollowPreview));
        _winSequence.With(Eased(_frame.FadeTo(1, WinAnimationDuration)));
        foreach (var group in _fading) _winSequence.With(Eased(group.FadeTo(1, WinAnimationDuration)));
        foreach (var crown in _crowns) _winSequence.With(crown.ScaleTo(1, WinAnimationDuration).Ease(Eases.OutBack));
        _winSequence.OnDone(() =>
        {
            Rest();
            onDone?.Invoke();
        });

        static Tween Eased(Tween tween) => tween.Ease(AnimationUtils.HouseCurve);
    }

    /// <summary>Puts the copy exactly over the board that the player has just played on.</summary>
    private Tween LiftBoard()
    {
        var scale = 1 / GameController.GetWorldToUIChessBoardMultiplier(_fieldRoot);
        _level.WorldPosition = GameController.GetChessBoardWorldPosition() with { Z = _level.WorldDepth };
        _level.Scale = new(scale);
        FollowPreview();
        return _level.ScaleTo(scale * LiftedScale, WinAnimationDuration);
    }

    /// <summary>The look that the animation ends with.</summary>
    private void Rest()
    {
        _white.Node.Active = false;
        foreach (var group in _fading) group.Opacity = 1;
        foreach (var crown in _crowns) crown.Scale = Vector2.One;
        _frame.Opacity = 1;
        _level.Scale = Vector2.One;
        _level.Offset = Vector2.Zero;
        FollowPreview();
    }

    /// <summary>It lies behind title, score and board.</summary>
    private void PlayConfetti()
    {
        var confetti = _confetti.Value.Copy();
        confetti.Setup(World.Camera.Size);
        confetti.Node.WorldPosition = World.Camera.FromView(_confettiPlace);
        confetti.Node.SetParent(_confettiRoot, keepPlace: true);
    }
}
