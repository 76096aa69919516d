using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Board;

/// <summary>The lesson's three forms, and what each of their steps puts on the screen.</summary>
public sealed partial class TutorialController
{
    private const byte PawnText = 0, DestinationsText = 1, MoveText = 2, ConfirmText = 3, ThreatText = 4, GoodLuckText = 6,
        ChallengeText = 10, FinishByCheckmateText = 11;

    /// <summary>They would distract from the short way to the checkmate.</summary>
    private static readonly HintVisualState[] _distractingAids =
        [HintVisualState.CurrentThreats, HintVisualState.MovesWithAttackCapability, HintVisualState.MovesUnderThreat];

    private static readonly ChessSquare _pawn = TutorialConstants.HighlightedTiles[0], _target = TutorialConstants.HighlightedTiles[^1], _king = _pawn - 8;
    private static readonly ChessSquare _challengePawn = TutorialConstants.ChallengeHighlightedTiles[0],
        _challengeTarget = TutorialConstants.ChallengeHighlightedTiles[1], _rook = TutorialConstants.ChallengeHighlightedTiles[2],
        _mate = TutorialConstants.ChallengeHighlightedTilesLastStep[0];

    private readonly List<KivoChessPiece> _raised = [];
    private KivoChessPiece? _darkKing;
    private IDisposable? _tilesCutoutDisposable, _rectCutoutDisposable;

    private Step[] RegularSteps() =>
    [
        new(ProcessRegularFirstStep, Ending.TileTouched, _pawn),
        new(() => Explain(DestinationsText, WithKingOnPhones(TutorialConstants.HighlightedTiles)), Ending.ContinuePressed, Explained: [.. TutorialConstants.HighlightedTiles.Skip(1)]),
        new(() => ProcessPawnE4MoveTutorialStep(isPieceSelectionRequired: true), Ending.TileTouched, _target),
        new(ProcessConfirmMoveTutorialStep, Ending.OpponentMoved),
        new(ShowThreat, Ending.ContinuePressed),
        new(ProcessShowingSetupBoardTutorialStep, Ending.BoardSetUp),
        new(ProcessGoodLuckTutorialStep, Ending.ContinuePressed),
        new(ProcessFinalTutorialLogic, Ending.Never),
    ];

    private Step[] StepsWithoutHints() =>
    [
        new(ProcessRegularFirstStep, Ending.TileTouched, _pawn),
        new(() => ProcessPawnE4MoveTutorialStep(isPieceSelectionRequired: false), Ending.TileTouched, _target),
        new(ProcessConfirmMoveTutorialStep, Ending.OpponentMoved),
        new(ProcessShowingSetupBoardTutorialStep, Ending.BoardSetUp),
        new(ProcessGoodLuckTutorialStep, Ending.ContinuePressed),
        new(ProcessFinalTutorialLogic, Ending.Never),
    ];

    private Step[] ChallengeSteps() =>
    [
        new(() =>
        {
            _overlayCutout.ShowAnimated();
            Raise(_challengePawn, 3);
            AskForTouch(ChallengeText, _challengePawn, [_challengePawn]);
        }, Ending.TileTouched, _challengePawn),
        new(() => Explain(DestinationsText, [_challengePawn, _challengeTarget]), Ending.ContinuePressed, Explained: [_challengeTarget]),
        new(() =>
        {
            AskForTouch(MoveText, _challengeTarget, [_challengePawn, _challengeTarget]);
            _gameInputManager.SelectPiece(_challengePawn);
        }, Ending.MoveShown, _challengeTarget, ShowsMove: true),
        new(() =>
        {
            _overlayCutout.ShowAnimated();
            ProcessConfirmMoveTutorialStep();
        }, Ending.OpponentMoved),
        new(ProcessShowingSetupBoardTutorialStep, Ending.BoardSetUp),
        new(ProcessFinishByCheckmateFirstStep, Ending.TileTouched, _rook),
        new(ProcessFinishByCheckmateSecondStep, Ending.TileTouched, _mate, ShowsMove: true),
        new(ProcessFinalTutorialLogic, Ending.Never),
    ];

    /// <summary>
    /// Asks for a touch on the pawn. The king in front of the pawn is taller than its square. Below the overlay, only the king's cross would be bright,
    /// because the cross is in the pawn's square. So the king is drawn above the overlay too: darkened on large boards, and bright on phones.
    /// </summary>
    private void ProcessRegularFirstStep()
    {
        Raise(_pawn, 3);
        Raise(_king, 4);
        if (ScreenUtils.IsTablet) DarkenKing(TutorialConstants.BackFadeDuration);
        else _overlayCutout.ShowCutoutOverlayAtTile(_king);
        _overlayCutout.ShowAnimated();
        AskForTouch(PawnText, _pawn, WithKingOnPhones([_pawn]));
    }

    private static IReadOnlyList<ChessSquare> WithKingOnPhones(IReadOnlyList<ChessSquare> squares) => ScreenUtils.IsTablet ? squares : [.. squares, _king];

    /// <summary>Gives the king the look of the pieces below the overlay.</summary>
    private void DarkenKing(float seconds)
    {
        if (!_board.Pieces.TryGetValue(_king, out var king) || !ThemeManager.GetColorStatic("tutorial_blackout", out var dark)) return;
        _darkKing = king;
        var rest = 1 - dark.A;
        king.TintTo(new(rest + dark.R * dark.A, rest + dark.G * dark.A, rest + dark.B * dark.A), seconds).Ease(AnimationConstants.DefaultCurve);
    }

    private void OnThemeChanged()
    {
        if (_darkKing is not null) DarkenKing(0);
    }

    /// <param name="isPieceSelectionRequired">Not when the touch that led here is just about to do it.</param>
    private void ProcessPawnE4MoveTutorialStep(bool isPieceSelectionRequired)
    {
        AskForTouch(MoveText, _target, WithKingOnPhones(TutorialConstants.HighlightedTiles));
        if (isPieceSelectionRequired) _gameInputManager.SelectPiece(_pawn);
    }

    private void AskForTouch(byte text, ChessSquare square, IEnumerable<ChessSquare> lit)
    {
        LightUp(lit);
        _tutorialToastRoot.ShowTutorialToast(text, square.Name.ToUpperInvariant(), below: square);
        _tutorialFinger.ShowFingerAtStep(square);
    }

    /// <param name="textBelow">The square above which the text is shown. By default the highest of the lit squares.</param>
    private void Explain(byte text, IReadOnlyList<ChessSquare> lit, ChessSquare? textBelow = null)
    {
        LightUp(lit);
        _tutorialToastRoot.ShowTutorialToast(text, below: textBelow ?? lit.Max());
        _tutorialFinger.Hide();
    }

    /// <summary>The buttons come at once; an answer counts when the pawn has arrived.</summary>
    private void ProcessConfirmMoveTutorialStep()
    {
        _tutorialFinger.Hide();
        _tutorialToastRoot.ShowTutorialToast(ConfirmText);
        _overlayCutout.ShowCanvasCutoutOnRect(_gameScreenVc.ConfirmButtonRect);
        _overlayCutout.ShowCanvasCutoutOnRect(_gameScreenVc.CancelButtonRect);
        _moveConfirm.IsMoveRejectingDisabled = true;
        _moveConfirm.PlayerActionRequest();
        _gameScreenVc.SetLockNavBar(true);
        var step = _tutorialStep;
        Deferred.WaitFor(() => _tutorialStep != step || _moveConfirm.IsMoveConfirmRequested && !_gameScreenVc.IsButtonAnimating, () =>
        {
            if (_tutorialStep == step && _moveConfirm.IsMoveConfirmRequested) _tutorialFinger.ShowFingerAtStep(_gameScreenVc.ConfirmButtonRect);
        }, this);
    }

    private void OnMoveConfirmed()
    {
        _moveConfirm.IsMoveRejectingDisabled = false;
        _tutorialToastRoot.Hide();
        _tutorialFinger.Hide();
        _overlayCutout.FillScreen();
        _darkKing?.TintTo(Color.White, TutorialConstants.BackFadeDuration).Ease(AnimationConstants.DefaultCurve);
        _overlayCutout.HideAnimated(Lower);
    }

    private void ShowThreat()
    {
        _overlayCutout.ShowAnimated();
        Raise(_target, 3);
        if (Threats.TryGetHintBubbleWarningForTile(_target, out var warning)) warning.SetSortingLayer(DrawLayer.UI);
        Explain(ThreatText, [_target], textBelow: _target + 8);       // otherwise the text would cover the attacking pawn and the warning
    }

    private void ProcessShowingSetupBoardTutorialStep()
    {
        _overlayCutout.ShowAnimated();
        _tilesCutoutDisposable?.Dispose();
        if (Threats.TryGetHintBubbleWarningForTile(_target, out var warning)) warning.SetSortingLayer(DrawLayer.Default);
        Lower();
        var button = _gameScreenVc.SetUpTheBoardButtonRect;
        _rectCutoutDisposable = _overlayCutout.ShowCutoutOnRect(button, ScreenUtils.IsTablet ? button.Size.X / 2 : TutorialConstants.CutoutRadius);
        _gameScreenVc.SetNavBarButtonsLocked(true);
        _tutorialToastRoot.ShowTutorialToast(TutorialToastRoot.SetUpTheBoardToast);
    }

    private void ProcessGoodLuckTutorialStep()
    {
        _rectCutoutDisposable?.Dispose();
        _tutorialToastRoot.ShowTutorialToast(GoodLuckText);
    }

    private void ProcessFinishByCheckmateFirstStep()
    {
        _rectCutoutDisposable?.Dispose();
        Raise(_rook, 3);
        AskForTouch(FinishByCheckmateText, _rook, [_rook]);
    }

    private void ProcessFinishByCheckmateSecondStep()
    {
        LightUp([.. TutorialConstants.ChallengeHighlightedTilesLastStep, _rook]);
        _tutorialFinger.ShowFingerAtStep(_mate);
    }

    /// <summary>From here on it is a game like any other. It is saved only after the lesson has been recorded as completed.</summary>
    private void ProcessFinalTutorialLogic()
    {
        Lower();
        _gameScreenVc.SetNavBarButtonsLocked(false);
        _tutorialToastRoot.Hide();
        _tutorialFinger.Hide();
        _overlayCutout.FillScreen();
        _overlayCutout.HideAnimated();
        _windowsManagersResolver.SetActiveScreenToModule(Constants.ScreenId.GameScreen);
        _tutorialDataProvider.TutorialStep = _tutorialStep;
        _tutorialDataProvider.TutorialCompleted = true;
        if (Service<NewModesLevelsProvider>().CurrentNewModesType == NewModesType.Challenges) SwitchAids(on: true);
        _board.SaveGame();
        _gameManager.SaveMatch();
        Dispose();
    }

    private static CurrentThreatsVisualizer Threats => Service<BoardView>().Marks.Threats;

    private void LightUp(IEnumerable<ChessSquare> squares)
    {
        _tilesCutoutDisposable?.Dispose();
        _tilesCutoutDisposable = _overlayCutout.ShowCutoutAtTiles(squares);
    }

    /// <summary>Lifts a piece above the overlay. It stays there on its way.</summary>
    private void Raise(ChessSquare square, int order)
    {
        if (!_board.Pieces.TryGetValue(square, out var piece)) return;
        piece.SetSortingLayerOverride(DrawLayer.UI);
        piece.SetSortingOrderOverride(order);
        _raised.Add(piece);
    }

    private void Lower()
    {
        foreach (var piece in _raised)
        {
            piece.SetSortingLayerOverride(null);
            piece.SetSortingOrderOverride(null);
        }
        _raised.Clear();
        _darkKing?.Tint = Color.White;
        _darkKing = null;
    }

    private void SwitchAids(bool on)
    {
        foreach (var aid in _distractingAids)
            if (on) _hintDataProvider.HintVisualState |= aid;
            else _hintDataProvider.HintVisualState &= ~aid;
    }
}
