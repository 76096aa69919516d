using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Demo;

/// <summary>Asks for the new piece of a promotion. The board does not react while this choice is open.</summary>
public sealed class PromotionChoice : Component
{
    /// <summary>Types of pieces, in the order of the buttons.</summary>
    private static readonly ChessPieceType[] _types =
    [
        ChessPieceType.Knight,
        ChessPieceType.Bishop,
        ChessPieceType.Rook,
        ChessPieceType.Queen,
    ];

    [Authored]
    private Button[] _buttons = [];

    [Authored]
    private InitializeChessTile _pieces = null!;

    private Action<ChessPieceType>? _onChosen;

    public bool IsOpen => Node.Active;

    public void Ask(ChessColor side, Action<ChessPieceType> onChosen)
    {
        _onChosen = onChosen;
        for (var i = 0; i < _types.Length; i++)
            _buttons[i].Node.Find("Face/Piece")!.Get<Image>()!.Picture = _pieces.PictureOf(new(_types[i], side));
        Node.Active = true;
    }

    public void Close()
    {
        Node.Active = false;
        _onChosen = null;
    }

    protected override void OnStarted()
    {
        foreach (var (button, type) in _buttons.Zip(_types))
            button.Clicked += () => Choose(type);
    }

    private void Choose(ChessPieceType type)
    {
        var chosen = _onChosen;
        Close();
        chosen?.Invoke(type);
    }
}
