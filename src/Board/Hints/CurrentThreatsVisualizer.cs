using System.Diagnostics.CodeAnalysis;
using KivoChess.Chess;

namespace KivoChess.Board;

/// <summary>
/// Shows a warning on each of the player's pieces that is under attack, whether or not a piece is selected.
/// </summary>
public sealed class CurrentThreatsVisualizer(
    IReadOnlyDictionary<ChessSquare, KivoChessPiece> pieces,
    HintMarks marks,
    HintVisualDataProvider aids,
    ConfigsHolder configs
)
{
    private readonly Dictionary<ChessSquare, HintBubbleWarning> _warnings = [];
    private ChessBitBoard _attackedSquares;
    private List<ChessMove> _attacks = [];

    public void Visualize(IReadOnlyList<ChessMove> opponentAttacks)
    {
        _attacks = [.. opponentAttacks];
        _attackedSquares = Targets(opponentAttacks);
        Draw();
    }

    /// <summary>
    /// Removes the warnings that no longer apply after the opponent's move, while the opponent's piece is still moving.
    /// New warnings appear after the animation. The arrow of a warning stays if there is still an attack from its
    /// direction.
    /// </summary>
    public void TryHideWarningsOnAIMove(IReadOnlyList<ChessMove> opponentAttacks)
    {
        _attacks.RemoveAll(attack =>
            !opponentAttacks.Any(other => other.End == attack.End && AngleOf(other) == AngleOf(attack))
        );
        _attackedSquares &= Targets(opponentAttacks);
        Draw();
    }

    /// <summary>Hides the warning on a square whose piece has started to move.</summary>
    public void TryHideWarningForIndex(ChessSquare square)
    {
        _attacks.RemoveAll(attack => attack.End == square);
        _attackedSquares &= ~ChessBitBoard.Of(square);
        Draw();
    }

    public void HideAllWarnings() => Visualize([]);

    public void SetWarningSortingOrderForTile(int order, ChessSquare square)
    {
        if (_warnings.TryGetValue(square, out var warning))
            warning.SetSortingOrder(order);
    }

    public bool TryGetHintBubbleWarningForTile(
        ChessSquare square,
        [NotNullWhen(true)] out HintBubbleWarning? warning
    ) => _warnings.TryGetValue(square, out warning);

    /// <summary>
    /// Draws all warnings again. Also needed when the player switches a board aid or the theme changes.
    /// </summary>
    public void Draw()
    {
        marks.Warnings.Clear();
        marks.WarningDirections.Clear();
        _warnings.Clear();
        if (!aids.CurrentThreatsEnabled && !aids.CurrentThreatDirectionsEnabled)
            return;
        var color = configs.ColorsConfig.HintBubbleWarningColor;
        foreach (var square in _attackedSquares)
        {
            var warning = _warnings[square] = marks.Warnings.Next();
            warning.Show(
                MarkPlace.On(square) with
                {
                    Order = pieces.GetValueOrDefault(square)?.SortingOrder ?? 0,
                },
                color
            );
        }
        if (!aids.CurrentThreatDirectionsEnabled)
            return;
        foreach (var attack in _attacks)
            _warnings[attack.End].Add(marks.WarningDirections.Next(), AngleOf(attack));
    }

    private static float AngleOf(ChessMove attack) => MarkPlace.Angle(attack.End, attack.Start);

    private static ChessBitBoard Targets(IReadOnlyList<ChessMove> attacks)
    {
        var targets = default(ChessBitBoard);
        foreach (var attack in attacks)
            targets |= ChessBitBoard.Of(attack.End);
        return targets;
    }
}
