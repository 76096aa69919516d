using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>The pieces that one side has lost, in small, each kind in a group of its own.</summary>
public sealed class DestroyedPiecesView : Component
{
    /// <summary>As many as a side begins with, from pawns to queens.</summary>
    private static readonly int[] _ready = [8, 2, 2, 2, 1];

    /// <summary>Height of the row of pieces with its distance from the name above it.</summary>
    private const float RowHeight = 26;

    [Authored] private Asset<DestroyedPiece> _piece;

    /// <summary>The name above the row. The name moves up while there are pieces, and is level with the avatar otherwise. Null if the row has its own line.</summary>
    [Authored] private Stack? _playersName;

    /// <summary>One for each kind, from pawns to queens. Only those with captures take room.</summary>
    [Authored] private Node[] _containers = [];

    protected override void OnCreated()
    {
        for (var type = ChessPieceType.Pawn; type <= ChessPieceType.Queen; type++)
        {
            _containers[(int)type].Active = false;
            for (var i = 0; i < _ready[(int)type]; i++) CreatePiece(type).Node.Active = false;
        }
    }

    public void Capture(ChessPieceType type, ChessColor color)
    {
        var container = _containers[(int)type];
        var piece = container.Children.FirstOrDefault(static child => !child.Active)?.Get<DestroyedPiece>() ?? CreatePiece(type);
        piece.Color = color;
        piece.Node.Active = container.Active = true;
        UpdateNamePosition();
    }

    /// <summary>The last one of this kind went back to the board.</summary>
    public void UndoCapture(ChessPieceType type)
    {
        var container = _containers[(int)type];
        container.Children.LastOrDefault(static child => child.Active)?.Active = false;
        container.Active = container.Children.Any(static child => child.Active);
        UpdateNamePosition();
    }

    private void UpdateNamePosition() => _playersName?.Padding = new(0, 0, 0, _containers.Any(static container => container.Active) ? RowHeight : 0);

    private DestroyedPiece CreatePiece(ChessPieceType type)
    {
        var piece = _piece.Value.Copy(_containers[(int)type]);
        piece.Type = type;
        return piece;
    }
}
