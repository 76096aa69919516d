/*
 * Builds an array of steps for each kind of tutorial and carries the steps out by drawing pieces
 * above the dark overlay, cutting holes into it, and placing the text and the finger. Init picks
 * the array, Show runs the action of the current step, and the event that the step waits for leads
 * to the next one. The raised pieces, the darkened king and the current holes are kept in fields,
 * because a later step or the confirmation of the move has to undo them. The last step waits for
 * no event: it completes the tutorial and disposes the controller.
 */
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Board;

/// <summary>This part defines the steps of the three tutorials and shows them on the screen.</summary>
public sealed partial class TutorialController
{
    private const byte PawnText = 0;
    private const byte DestinationsText = 1;
    private const byte MoveText = 2;
    private const byte ConfirmText = 3;
    private const byte ThreatText = 4;
    private const byte GoodLuckText = 6;
    private const byte ChallengeText = 10;
    private const byte FinishByCheckmateText = 11;

    /// <summary>
    /// Board aids that are switched off in the short tutorial, because they distract from the checkmate.
    /// </summary>
    private static readonly HintVisualState[] _distractingAids =
    [
        HintVisualState.CurrentThreats,
        HintVisualState.MovesWithAttackCapability,
        HintVisualState.MovesUnderThreat,
    ];

    private static readonly ChessSquare _pawnSquare = TutorialConstants.HighlightedTiles[0];
    private static readonly ChessSquare _targetSquare = TutorialConstants.HighlightedTiles[^1];
    /// <summary>
    /// A row has eight squares, so E2 - 8 is E1. Static fields are initialized from top to bottom,
    /// so this one has to stay below _pawnSquare.
    /// </summary>
    private static readonly ChessSquare _kingSquare = _pawnSquare - 8;
    private static readonly ChessSquare _challengePawnSquare = TutorialConstants.ChallengeHighlightedTiles[0];
    private static readonly ChessSquare _challengeTargetSquare = TutorialConstants.ChallengeHighlightedTiles[1];
    private static readonly ChessSquare _rookSquare = TutorialConstants.ChallengeHighlightedTiles[2];
    private static readonly ChessSquare _mateSquare = TutorialConstants.ChallengeHighlightedTilesLastStep[0];

    /// <summary>
    /// Holds the pieces instead of their squares, because a raised pawn can have moved, for example
    /// from E2 to E4, before LowerPieces resets it.
    /// </summary>
    private readonly List<KivoChessPiece> _raisedPieces = [];
    /// <summary>
    /// Set while the king is tinted, which happens on tablets. OnThemeChanged tints again only if
    /// this is set.
    /// </summary>
    private KivoChessPiece? _darkenedKing;
    /// <summary>
    /// Can still refer to holes that FillScreen has already removed. Disposing those again has no
    /// effect.
    /// </summary>
    private IDisposable? _tilesCutoutDisposable;
    private IDisposable? _rectCutoutDisposable;

    /// <summary>
    /// The position in the array is the value of _tutorialStep, and analytics reports it plus one,
    /// so an inserted step shifts the numbers of the steps after it. The last step ends with Never,
    /// because no element follows it.
    /// </summary>
    private Step[] RegularSteps() =>
        [
            new(ProcessRegularFirstStep, StepEnd.TileTouched, _pawnSquare),
            new(
                () => Explain(DestinationsText, AddKingOnPhones(TutorialConstants.HighlightedTiles)),
                StepEnd.ContinuePressed,
                Explained: [.. TutorialConstants.HighlightedTiles.Skip(1)]
            ),
            new(
                () => ProcessPawnE4MoveTutorialStep(isPieceSelectionRequired: true),
                StepEnd.TileTouched,
                _targetSquare
            ),
            new(ProcessConfirmMoveTutorialStep, StepEnd.OpponentMoved),
            new(ShowThreat, StepEnd.ContinuePressed),
            new(ProcessShowingSetupBoardTutorialStep, StepEnd.BoardSetUp),
            new(ProcessGoodLuckTutorialStep, StepEnd.ContinuePressed),
            new(ProcessFinalTutorialLogic, StepEnd.Never),
        ];

    /// <summary>
    /// Leaves out the explanations of the destinations and of the threat. The touch on the pawn
    /// leads straight to the request for the move, and the board then selects the pawn when it
    /// handles that same touch.
    /// </summary>
    private Step[] StepsWithoutHints() =>
        [
            new(ProcessRegularFirstStep, StepEnd.TileTouched, _pawnSquare),
            new(
                () => ProcessPawnE4MoveTutorialStep(isPieceSelectionRequired: false),
                StepEnd.TileTouched,
                _targetSquare
            ),
            new(ProcessConfirmMoveTutorialStep, StepEnd.OpponentMoved),
            new(ProcessShowingSetupBoardTutorialStep, StepEnd.BoardSetUp),
            new(ProcessGoodLuckTutorialStep, StepEnd.ContinuePressed),
            new(ProcessFinalTutorialLogic, StepEnd.Never),
        ];

    /// <summary>
    /// In the third step, a touch on B3 hides the overlay but does not end the step, which waits
    /// for MoveShown. The confirm buttons therefore appear after the animations of the move.
    /// </summary>
    private Step[] ChallengeSteps() =>
        [
            new(
                () =>
                {
                    _overlayCutout.ShowAnimated();
                    RaisePiece(_challengePawnSquare, 3);
                    AskForTouch(ChallengeText, _challengePawnSquare, [_challengePawnSquare]);
                },
                StepEnd.TileTouched,
                _challengePawnSquare
            ),
            new(
                () => Explain(DestinationsText, [_challengePawnSquare, _challengeTargetSquare]),
                StepEnd.ContinuePressed,
                Explained: [_challengeTargetSquare]
            ),
            new(
                () =>
                {
                    AskForTouch(MoveText, _challengeTargetSquare, [_challengePawnSquare, _challengeTargetSquare]);
                    _gameInputManager.SelectPiece(_challengePawnSquare);
                },
                StepEnd.MoveShown,
                _challengeTargetSquare,
                ShowsMove: true
            ),
            new(
                () =>
                {
                    // The touch on the target square has hidden the overlay, so it is faded in
                    // again for the confirmation.
                    _overlayCutout.ShowAnimated();
                    ProcessConfirmMoveTutorialStep();
                },
                StepEnd.OpponentMoved
            ),
            new(ProcessShowingSetupBoardTutorialStep, StepEnd.BoardSetUp),
            new(ProcessFinishByCheckmateFirstStep, StepEnd.TileTouched, _rookSquare),
            new(ProcessFinishByCheckmateSecondStep, StepEnd.TileTouched, _mateSquare, ShowsMove: true),
            new(ProcessFinalTutorialLogic, StepEnd.Never),
        ];

    /// <summary>
    /// Asks for a touch on the pawn. The king in the next row covers a part of the pawn's square, so both pieces are
    /// drawn above the overlay. On large boards the king is then darkened, because only the pawn should be bright.
    /// </summary>
    private void ProcessRegularFirstStep()
    {
        RaisePiece(_pawnSquare, 3);
        // The higher order draws the king in front of the pawn, whose square it partly covers.
        RaisePiece(_kingSquare, 4);
        // On phones the king's square gets a hole too, and the dim square darkens it again while
        // the king itself stays bright. The dim square remains until FillScreen removes it after
        // the confirmation.
        if (ScreenUtils.IsTablet)
            DarkenKing(TutorialConstants.BackFadeDuration);
        else
            _overlayCutout.ShowCutoutOverlayAtTile(_kingSquare);
        _overlayCutout.ShowAnimated();
        AskForTouch(PawnText, _pawnSquare, AddKingOnPhones([_pawnSquare]));
    }

    /// <summary>
    /// On phones [E2] becomes [E2, E1]. The added square does not move the text of Explain, because
    /// E1 is never the highest square.
    /// </summary>
    private static IReadOnlyList<ChessSquare> AddKingOnPhones(IReadOnlyList<ChessSquare> squares) =>
        ScreenUtils.IsTablet ? squares : [.. squares, _kingSquare];

    /// <summary>Colours the king as if the dark overlay covered it.</summary>
    private void DarkenKing(float seconds)
    {
        if (
            !_board.Pieces.TryGetValue(_kingSquare, out var king)
            || !ThemeManager.GetColorStatic("tutorial_blackout", out var dark)
        )
            return;
        _darkenedKing = king;
        // Mixes white with the overlay's colour according to its opacity. For example, black with
        // A = 0.6 gives 0.4 in each channel.
        var rest = 1 - dark.A;
        king.TintTo(new(rest + dark.R * dark.A, rest + dark.G * dark.A, rest + dark.B * dark.A), seconds)
            .Ease(AnimationConstants.DefaultCurve);
    }

    private void OnThemeChanged()
    {
        // The tint is calculated from a theme colour, so a king that is already dark gets the new
        // tint at once, without animation.
        if (_darkenedKing is not null)
            DarkenKing(0);
    }

    /// <param name="isPieceSelectionRequired">
    /// Whether to select the pawn. False if the player's current touch already selects it.
    /// </param>
    private void ProcessPawnE4MoveTutorialStep(bool isPieceSelectionRequired)
    {
        AskForTouch(MoveText, _targetSquare, AddKingOnPhones(TutorialConstants.HighlightedTiles));
        if (isPieceSelectionRequired)
            _gameInputManager.SelectPiece(_pawnSquare);
    }

    private void AskForTouch(byte text, ChessSquare square, IEnumerable<ChessSquare> visibleSquares)
    {
        ShowOnlySquares(visibleSquares);
        _tutorialToastRoot.ShowTutorialToast(text, square.Name.ToUpperInvariant(), below: square);
        _tutorialFinger.ShowFingerAtStep(square);
    }

    /// <param name="textBelow">
    /// The highest square that the text must not cover. The text is shown above it. By default the highest of the
    /// visible squares.
    /// </param>
    private void Explain(byte text, IReadOnlyList<ChessSquare> visibleSquares, ChessSquare? textBelow = null)
    {
        ShowOnlySquares(visibleSquares);
        // A higher row counts as greater: of E2, E3, E4 and E1, Max returns E4.
        _tutorialToastRoot.ShowTutorialToast(text, below: textBelow ?? visibleSquares.Max());
        _tutorialFinger.Hide();
    }

    /// <summary>
    /// Shows the confirm and cancel buttons at once. The confirmation takes effect after the pawn's animation.
    /// </summary>
    private void ProcessConfirmMoveTutorialStep()
    {
        _tutorialFinger.Hide();
        _tutorialToastRoot.ShowTutorialToast(ConfirmText);
        // The results are not kept, because FillScreen removes both highlights in OnMoveConfirmed.
        _overlayCutout.ShowCanvasCutoutOnRect(_gameScreenVc.ConfirmButtonRect);
        _overlayCutout.ShowCanvasCutoutOnRect(_gameScreenVc.CancelButtonRect);
        // Stays set until OnMoveConfirmed resets it.
        _moveConfirm.IsMoveRejectingDisabled = true;
        _moveConfirm.PlayerActionRequest();
        // The wait also ends when the step changes. The callback therefore compares the step
        // again, or the finger would point at the confirm button during a later step.
        var step = _tutorialStep;
        Deferred.WaitFor(
            () => _tutorialStep != step || _moveConfirm.IsMoveConfirmRequested && !_gameScreenVc.IsButtonAnimating,
            () =>
            {
                if (_tutorialStep == step && _moveConfirm.IsMoveConfirmRequested)
                    _tutorialFinger.ShowFingerAtStep(_gameScreenVc.ConfirmButtonRect);
            },
            this
        );
    }

    /// <summary>
    /// Clears the screen so that the moves are visible, but does not end the step, which lasts
    /// until the opponent has moved.
    /// </summary>
    private void OnMoveConfirmed()
    {
        _moveConfirm.IsMoveRejectingDisabled = false;
        _tutorialToastRoot.Hide();
        _tutorialFinger.Hide();
        _overlayCutout.FillScreen();
        _darkenedKing?.TintTo(Color.White, TutorialConstants.BackFadeDuration).Ease(AnimationConstants.DefaultCurve);
        // FillScreen has set the overlay to full opacity, and the fade starts from there. The
        // pieces are lowered after the fade, because they would otherwise disappear under the
        // overlay while it is still visible.
        _overlayCutout.HideAnimated(LowerPieces);
    }

    private void ShowThreat()
    {
        // Comes before the piece is raised, because it finishes a fade-out that is still running,
        // and the callback of that fade is LowerPieces.
        _overlayCutout.ShowAnimated();
        RaisePiece(_targetSquare, 3);
        if (Threats.TryGetHintBubbleWarningForTile(_targetSquare, out var warning))
            warning.SetSortingLayer(DrawLayer.UI);
        // Otherwise the text would cover the attacking pawn.
        Explain(ThreatText, [_targetSquare], textBelow: _targetSquare + 8);
    }

    private void ProcessShowingSetupBoardTutorialStep()
    {
        _overlayCutout.ShowAnimated();
        _tilesCutoutDisposable?.Dispose();
        // Takes back the layer that ShowThreat gave to the warning.
        if (Threats.TryGetHintBubbleWarningForTile(_targetSquare, out var warning))
            warning.SetSortingLayer(DrawLayer.Default);
        LowerPieces();
        var button = _gameScreenVc.SetUpTheBoardButtonRect;
        // Half the width makes a square button's hole a circle: a width of 40 gives a radius of
        // 20.
        _rectCutoutDisposable = _overlayCutout.ShowCutoutOnRect(
            button,
            ScreenUtils.IsTablet ? button.Size.X / 2 : TutorialConstants.CutoutCornerRadius
        );
        _tutorialToastRoot.ShowTutorialToast(TutorialToastRoot.SetUpTheBoardToast);
    }

    private void ProcessGoodLuckTutorialStep()
    {
        // Has no effect if SetUpTheBoardAction or FillScreen has already removed the hole.
        _rectCutoutDisposable?.Dispose();
        _tutorialToastRoot.ShowTutorialToast(GoodLuckText);
    }

    private void ProcessFinishByCheckmateFirstStep()
    {
        _rectCutoutDisposable?.Dispose();
        RaisePiece(_rookSquare, 3);
        AskForTouch(FinishByCheckmateText, _rookSquare, [_rookSquare]);
    }

    private void ProcessFinishByCheckmateSecondStep()
    {
        // Opens the whole path from F5 to A5. The text of the previous step stays, because nothing
        // replaces it here.
        ShowOnlySquares([.. TutorialConstants.ChallengeHighlightedTilesLastStep, _rookSquare]);
        _tutorialFinger.ShowFingerAtStep(_mateSquare);
    }

    /// <summary>
    /// Ends the tutorial and continues with an ordinary game. The game is saved last, because nothing is saved before
    /// the tutorial is completed.
    /// </summary>
    private void ProcessFinalTutorialLogic()
    {
        LowerPieces();
        _gameScreenVc.SetNavBarButtonsLocked(false);
        _gameScreenVc.SetUpTheBoardButton.Interactable = true;
        _tutorialToastRoot.Hide();
        _tutorialFinger.Hide();
        _overlayCutout.FillScreen();
        _overlayCutout.HideAnimated();
        _windowsManagersResolver.SetActiveScreenToModule(Constants.ScreenId.GameScreen);
        _tutorialDataProvider.TutorialStep = _tutorialStep;
        // Show reads this flag right after this method returns, and then reports the end of the
        // tutorial instead of another step.
        _tutorialDataProvider.TutorialCompleted = true;
        // Init switches the aids off for this type only, so only here are they switched on again.
        if (Service<NewModesLevelsProvider>().CurrentNewModesType == NewModesType.Challenges)
            SwitchAids(on: true);
        _board.SaveGame();
        _gameManager.SaveMatch();
        // Removes the event handlers, so that later moves of the continued game no longer reach
        // the tutorial.
        Dispose();
    }

    private static CurrentThreatsVisualizer Threats => Service<BoardView>().Marks.Threats;

    private void ShowOnlySquares(IEnumerable<ChessSquare> squares)
    {
        // Without this, the holes of the previous step would stay open. Holes over controls and
        // dim squares are not affected.
        _tilesCutoutDisposable?.Dispose();
        _tilesCutoutDisposable = _overlayCutout.ShowCutoutAtTiles(squares);
    }

    /// <summary>Draws a piece above the overlay, also while it moves.</summary>
    private void RaisePiece(ChessSquare square, int order)
    {
        // An empty square is skipped, and the step continues without a raised piece.
        if (!_board.Pieces.TryGetValue(square, out var piece))
            return;
        piece.SetSortingLayerOverride(DrawLayer.UI);
        piece.SetSortingOrderOverride(order);
        _raisedPieces.Add(piece);
    }

    /// <summary>
    /// Clears the list and the king as well, so a second call changes nothing until another piece
    /// is raised or darkened.
    /// </summary>
    private void LowerPieces()
    {
        foreach (var piece in _raisedPieces)
        {
            piece.SetSortingLayerOverride(null);
            piece.SetSortingOrderOverride(null);
        }
        _raisedPieces.Clear();
        _darkenedKing?.Tint = Color.White;
        _darkenedKing = null;
    }

    /// <summary>
    /// Sets or clears only the flags of these aids and keeps the player's other hint settings.
    /// </summary>
    private void SwitchAids(bool on)
    {
        foreach (var aid in _distractingAids)
            if (on)
                _hintDataProvider.HintVisualState |= aid;
            else
                _hintDataProvider.HintVisualState &= ~aid;
    }
}
