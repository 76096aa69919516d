using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>Shows the captured pieces of one side as small icons, grouped by kind.</summary>
public sealed class DestroyedPiecesView : Component
{
    /// <summary>
    /// Number of icons that are created in advance for each kind, from pawns to queens. Each side starts with this many
    /// pieces.
    /// </summary>
    private static readonly int[] _ready = [8, 2, 2, 2, 1];

    /// <summary>Height of the row, including the distance from the name above it.</summary>
    private const float RowHeight = 26;

    [Authored]
    private Asset<DestroyedPiece> _piece;

    /// <summary>
    /// The player's name above the row of captured pieces. It is level with the avatar while the row is empty, and
    /// moves up to make room for the row. Null if the row does not need this room.
    /// </summary>
    [Authored]
    private Stack? _playersName;

    /// <summary>One group for each kind, from pawns to queens. Empty groups are hidden.</summary>
    [Authored]
    private Node[] _containers = [];

    protected override void OnCreated()
    {
        for (var type = ChessPieceType.Pawn; type <= ChessPieceType.Queen; type++)
        {
            _containers[(int)type].Active = false;
            for (var i = 0; i < _ready[(int)type]; i++)
                CreatePiece(type).Node.Active = false;
        }
    }

    public void Capture(ChessPieceType type, ChessColor color)
    {
        var container = _containers[(int)type];
        var piece = container.Children.FirstOrDefault(static child => !child.Active)?.Get<DestroyedPiece>()
            ?? CreatePiece(type);
        piece.Color = color;
        piece.Node.Active = container.Active = true;
        UpdateNamePosition();
    }

    /// <summary>Removes an icon, because the piece is back on the board after an undo.</summary>
    public void UndoCapture(ChessPieceType type)
    {
        var container = _containers[(int)type];
        container.Children.LastOrDefault(static child => child.Active)?.Active = false;
        container.Active = container.Children.Any(static child => child.Active);
        UpdateNamePosition();
    }

    private void UpdateNamePosition() =>
        _playersName?.Padding = new(0, 0, 0, _containers.Any(static container => container.Active) ? RowHeight : 0);

    private DestroyedPiece CreatePiece(ChessPieceType type)
    {
        var piece = _piece.Value.Copy(_containers[(int)type]);
        piece.Type = type;
        return piece;
    }
}
