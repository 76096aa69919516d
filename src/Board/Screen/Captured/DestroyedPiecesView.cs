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

    [Authored]
    private Asset<DestroyedPiece> _piece;

    /// <summary>One group for each kind, from pawns to queens. Empty groups are hidden.</summary>
    [Authored]
    private Node[] _containers = [];

    /// <summary>Surface below the pieces, which is hidden while there are none. Null on phones.</summary>
    [Authored]
    private Node? _ground;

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
        _ground?.Active = true;
    }

    /// <summary>Removes an icon, because the piece is back on the board after an undo.</summary>
    public void UndoCapture(ChessPieceType type)
    {
        var container = _containers[(int)type];
        container.Children.LastOrDefault(static child => child.Active)?.Active = false;
        container.Active = container.Children.Any(static child => child.Active);
        _ground?.Active = _containers.Any(static container => container.Active);
    }

    private DestroyedPiece CreatePiece(ChessPieceType type)
    {
        var piece = _piece.Value.Copy(_containers[(int)type]);
        piece.Type = type;
        return piece;
    }
}
