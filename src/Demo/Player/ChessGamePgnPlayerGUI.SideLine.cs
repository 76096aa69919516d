using KivoChess.Chess;

namespace KivoChess.Demo;

/// <summary>
/// This part handles the player's own moves, which form a variation of the game. A new move in the middle of the
/// variation removes the later ones.
/// </summary>
public sealed partial class ChessGamePgnPlayerGUI
{
    private const string NoVariant = "Select";

    private readonly List<string> _manualNotations = [];
    private readonly List<PGNSavedManualMoveVariant> _variants = [];
    private int _branchIndex = -1; // move of the game before the variation
    private int _manualIndex = -1; // last played move of the variation, or -1 while the board shows the game itself

    private bool IsViewingManualMove => _manualIndex >= 0;

    protected override void OnPieceDropped(ChessMove move) => ValidatePieceMoveAndExecute(move, (made, promotion) =>
        {
            if (_game!.ExecuteLegalMoveWithFinishedCheck(made, promotion) is null)
                return;
            AddManualMove(
                ChessGame.GetAlgebraicNotation(
                    _game.LastMove!.Value,
                    _game.AttackersToKing,
                    _game.GameIsFinishedByCheckmate
                )
            );
            ShowPosition(_game.LastMove, Motion.Dropped);
            ShowVariants(_variants.Count);
            _pgnManualMoves.ScrollTo(_manualIndex + 1);
        });

    private void AddManualMove(string notation)
    {
        if (!IsViewingManualMove)
        {
            ClearAllManualMoves();
            _branchIndex = _index;
            _pgnManualMoves.Add(_notations.ElementAtOrDefault(_index) ?? "–", isBranch: true);
        }
        _manualIndex++;
        _manualNotations.RemoveRange(_manualIndex, _manualNotations.Count - _manualIndex);
        _pgnManualMoves.TruncateTo(_manualIndex + 1);
        _manualNotations.Add(notation);
        _pgnManualMoves.Add(notation);
    }

    private void ClearAllManualMoves()
    {
        _branchIndex = -1;
        _manualIndex = -1;
        _manualNotations.Clear();
        _pgnManualMoves.Clear();
    }

    private void SaveManualMoves()
    {
        if (_manualNotations.Count == 0)
            return;
        _variants.Add(new(_branchIndex, [.. _manualNotations]));
        ShowVariants(_variants.Count - 1);
    }

    /// <summary>Fills the list of saved variations. Its last entry means that none is selected.</summary>
    private void ShowVariants(int chosen) =>
        _pgnSavedManualMovesDropdown.Show(
            [.. _variants.Select(static (_, index) => $"Variant {index + 1}"), NoVariant],
            chosen
        );

    private void PlaySavedManualMovesVariant(int index)
    {
        if (index >= _variants.Count)
            return;
        var variant = _variants[index];
        GoTo(variant.StartIndex);
        ClearAllManualMoves();
        foreach (var notation in variant.AlgebraicNotations)
        {
            ExecuteAlgebraicNotationMove(notation);
            AddManualMove(notation);
        }
        _game!.CheckIfGameHasFinished();
        ShowPosition();
        _pgnMoves.ScrollTo(_index);
        _pgnManualMoves.ScrollTo(_manualIndex + 1);
    }
}
