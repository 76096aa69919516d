using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Board;

/// <param name="PlayerColor">Colour of the pawn that has reached the last row.</param>
public sealed record PromotionPopupSettings(ChessColor PlayerColor);

/// <summary>
/// Asks the player which piece replaces a pawn on the last row. The popup closes only after a choice.
/// </summary>
public sealed class PromotionPopup : AbstractWindowViewController, IOpen<PromotionPopupSettings>
{
    private const float SecondsToSeeChoice = 0.2f;
    private const float SecondsToClose = 0.3f;
    private static readonly ChessPieceType[] _choices =
    [
        ChessPieceType.Queen,
        ChessPieceType.Knight,
        ChessPieceType.Bishop,
        ChessPieceType.Rook,
    ];

    /// <summary>Buttons for queen, knight, bishop and rook, in this order.</summary>
    [Authored]
    private PromotionPopupButton[] _promotionButtons = [];

    [Authored]
    private Stack _content = null!;

    [Authored]
    private SizeHint _piecesRoot = null!;

    private bool _isChosen;

    public override string ScreenId => "promotion_popup";

    public void Open(PromotionPopupSettings value)
    {
        _isChosen = false;
        var colors = Service<ConfigsHolder>().ColorsConfig;
        var layout = PromotionPopupLayoutProvider.LayoutConfig(Node.GetAbove<Canvas>()!.Root.ReferenceSize.X);
        _content.Gap = layout.Spacing;
        _piecesRoot.PreferredHeight = layout.CellSize;
        for (var i = 0; i < _promotionButtons.Length; i++)
        {
            var button = _promotionButtons[i];
            button.SetPiece(new(_choices[i], value.PlayerColor), layout);
            button.Deselect();
            button.SetColor(i % 2 == 0 ? colors.WhiteTileColor : colors.BlackTileColor);
        }
        Service<GameInputManager>().Block();
    }

    protected override void OnSubscribe()
    {
        _manager.OnEscape = static () => { };
        for (var i = 0; i < _promotionButtons.Length; i++)
        {
            var index = i;
            _promotionButtons[i].Button.Clicked += () => Choose(index);
        }
    }

    protected override void OnUnsubscribe()
    {
        _manager.OnEscape = null;
        foreach (var button in _promotionButtons)
            button.Button.RemoveClickListeners();
    }

    /// <summary>Selects a piece. All input stays locked until this piece is on the board.</summary>
    private void Choose(int index)
    {
        if (_isChosen)
            return;
        _isChosen = true;
        Service<InputLocker>().LockInput(LockType.All);
        var colors = Service<ConfigsHolder>().ColorsConfig;
        _promotionButtons[index].Select();
        _promotionButtons[index]
            .SetColor(index is 1 or 2 ? colors.PlayerSelectedTileColor : colors.PromotionSelectedColor);
        // The board gets the choice even if this window is destroyed, because the round waits for it.
        var board = Service<KivoChessGameGUI>();
        World.Start(SendChoice(_manager, board, _choices[index]));
    }

    private static IEnumerator<Wait> SendChoice(IWindowsManager manager, KivoChessGameGUI board, ChessPieceType choice)
    {
        yield return Wait.Seconds(SecondsToSeeChoice);
        if (!board.Alive)
            yield break;
        if (manager.GetTop() is PromotionPopup)
            manager.Back();
        yield return Wait.Seconds(SecondsToClose);
        if (board.Alive)
            board.SetPromotionWhitePiece(choice);
    }
}
