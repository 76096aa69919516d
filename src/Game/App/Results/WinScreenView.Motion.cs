using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>How the result appears: the game screen fades away around the board, which then comes off the table and flies into its frame.</summary>
public sealed partial class WinScreenView : IShowAnimation
{
    private const float WinAnimationDuration = 0.6f;
    private const float Pause = 0.4f;

    /// <summary>The board gets a little smaller when it comes off the table.</summary>
    private const float LiftedScale = 0.9f;

    /// <summary>The game screen as the player saw it last.</summary>
    [Authored] private Afterimage _gameScreen = null!;
    [Authored] private Group[] _fading = [];
    [Authored] private Group _frame = null!;
    [Authored] private Node[] _crowns = [];
    [Authored] private Box _level = null!, _fieldRoot = null!;
    [Authored] private Node _confettiRoot = null!;

    /// <summary>Titles and score, which no confetti runs through.</summary>
    [Authored] private Box[] _readable = [];
    [Authored] private Asset<ParticleSystemScaleSetter> _confetti;
    private Sequence? _winSequence;
    private Node? _board;

    /// <summary>A draw goes on with the next of the game's own levels. A feature's level is lost with it.</summary>
    private bool HasConfetti => _settings.IsWon || _settings is { Winner: KivoChessGameWinner.None, IsNewModes: true, Match.Level: null };

    public override void Show(bool playAnimation, Action? onComplete = null)
    {
        if (!playAnimation) _gameScreen.Hide();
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
        if (_board is null && !_settings.IsTutorial) _board = Service<GameController>().CopyTilesAndToWinField(_fieldRoot, keepScale: false);
        ShowFinalState();
        onComplete?.Invoke();
    }

    /// <summary>What was still to come does not: neither input nor popups may come to a window that has gone.</summary>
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
        foreach (var group in _fading) group.Opacity = 0;
        foreach (var crown in _crowns) crown.Scale = Vector2.Zero;
        _frame.Opacity = 0;

        _winSequence = new();
        _winSequence.Then(Eased(_gameScreen.Dissolve(WinAnimationDuration)));
        if (HasConfetti) _winSequence.Do(() => _confetti.Value.FallInto(_confettiRoot, _readable));
        if (_settings.IsTutorial) _winSequence.Idle(Pause);
        else _winSequence.Then(Eased(_level.ScaleTo(PlaceOverBoard() * LiftedScale, Pause)));

        _winSequence.Then(Eased(_level.ScaleTo(1, WinAnimationDuration)));
        _winSequence.With(Eased(_level.OffsetTo(Vector2.Zero, WinAnimationDuration)).OnUpdate(MoveRaysToPreview));
        _winSequence.With(Eased(_frame.FadeTo(1, WinAnimationDuration)));
        foreach (var group in _fading) _winSequence.With(Eased(group.FadeTo(1, WinAnimationDuration)));
        foreach (var crown in _crowns) _winSequence.With(crown.ScaleTo(1, WinAnimationDuration).Ease(Eases.OutBack));
        _winSequence.OnDone(() =>
        {
            ShowFinalState();
            ShowWidgets(_settings.NeedAnimation, onDone);
        });

        static Tween Eased(Tween tween) => tween.Ease(AnimationUtils.HouseCurve);
    }

    /// <summary>Puts the copy exactly over the board that the player has just played on. Answers how much larger that is.</summary>
    private float PlaceOverBoard()
    {
        GameController.PlaceOverBoard(_level, _fieldRoot);
        MoveRaysToPreview();
        return _level.Scale.X;
    }

    /// <summary>The look that the animation ends with.</summary>
    private void ShowFinalState()
    {
        foreach (var group in _fading) group.Opacity = 1;
        foreach (var crown in _crowns) crown.Scale = Vector2.One;
        _frame.Opacity = 1;
        _level.Scale = Vector2.One;
        _level.Offset = Vector2.Zero;
        MoveRaysToPreview();
    }
}
