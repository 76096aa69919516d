using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui;
using static KivoChess.Core.ProjectContext;

namespace KivoChess.Board;

/// <summary>Moves the board to a result screen, so that the result needs no copy of it.</summary>
public interface IWinGameFieldRoot
{
    /// <summary>Box that is moved. It contains the board and its margin.</summary>
    Box FieldRect { get; }

    /// <summary>Shadow of the board. It stays on the game screen and can be faded there.</summary>
    Group ShadowInGame { get; }

    /// <summary>
    /// Returns how much an element of this width must be scaled to be as wide as the field on the game screen. An
    /// animation can start with this scale.
    /// </summary>
    Vector2 GetScaleParent(float width);

    /// <summary>Returns the largest scale, up to 1, that leaves a margin at both sides of the field.</summary>
    Vector2 GetPreviewScale();

    /// <summary>Moves the field to the result screen, where it fills this box.</summary>
    void OnBeforeWinAnimationInWinScreen(Box parentGameField);
    void OnAfterWinAnimationInWinScreen(int sortOrder);

    /// <summary>
    /// Moves the field back to the game screen and the pieces back to the board, so that the game can continue.
    /// </summary>
    void OnBeforeWinAnimationInGameScreen(Box oldParent, int order);
}

/// <summary>
/// Moves the board in a box of its own. The game screen's field has to stay, because the camera is aligned with it.
/// </summary>
public sealed class WinGameFieldRoot : IWinGameFieldRoot
{
    private const float FieldMargin = 8;

    private readonly BoardView _board = Service<BoardView>();
    private readonly GameScreenVc _screen;
    private readonly Canvas _content;
    private readonly Node _winFieldPlace;
    private readonly List<(Visual Part, Node Parent, DrawOrder? Order)> _movedParts = [];

    /// <param name="screen">The game screen, on which the board must already have its position.</param>
    public WinGameFieldRoot(GameScreenVc screen)
    {
        _screen = screen;
        FieldRect = new("WinField", OriginalField);
        ShadowInGame = OriginalField.GetBelow<Elevation>()!.Node.Add<Group>();
        _content = FieldRect.Add<Canvas>();
        _winFieldPlace = new("Place", FieldRect);
        MoveFieldTo(OriginalField);
    }

    public Box FieldRect { get; }
    public Group ShadowInGame { get; }
    private Box OriginalField => _screen.FieldRoot.FieldRect;

    public Vector2 GetScaleParent(float width) => new(GetSideLength(OriginalField) / width);

    /// <summary>Returns how much the field must be scaled to get this width.</summary>
    public Vector2 GetScaleInParent(float parentWidth) => new(parentWidth / GetSideLength(OriginalField));

    public Vector2 GetPreviewScale() =>
        new(MathF.Min((_screen.Box.Size.X - 2 * FieldMargin) / GetSideLength(OriginalField), 1));

    /// <summary>
    /// Moves tiles and pieces into the field, where they keep their positions. From now on, everything that covers the
    /// field covers them too.
    /// </summary>
    public void MoveTilesAndPiecesToWinField()
    {
        _board.Notation.Node.Active = _board.TakesTouches = false;
        foreach (
            var part in (Visual[])
                [
                    .. _board.Tiles,
                    .. Service<KivoChessGameGUI>().Pieces.Values.OrderBy(static piece => piece.SortingOrder),
                ]
        )
        {
            _movedParts.Add((part, part.Node.Parent!, part.Order));
            part.Node.SetParent(_winFieldPlace);
            part.Order = null;
        }
    }

    public IWinGameField SetWinGameField(TemplateWinGameField template)
    {
        var field = template.Copy(_winFieldPlace);
        field.Node.Index = 0; // below the pieces, because those of the last row overlap the frame
        field.Init(FieldRect);
        field.Show(playAnimation: false);
        return field;
    }

    public void OnBeforeWinAnimationInWinScreen(Box parentGameField)
    {
        MoveFieldTo(parentGameField);
        _content.Order = null;
    }

    public void OnAfterWinAnimationInWinScreen(int sortOrder) => _content.Order = new(DrawLayer.UI, sortOrder);

    public void OnBeforeWinAnimationInGameScreen(Box oldParent, int order)
    {
        MoveFieldTo(oldParent);
        _content.Order = new(order);
        foreach (var (part, parent, own) in _movedParts)
        {
            part.Node.SetParent(parent);
            part.Order = own;
        }
        _movedParts.Clear();
        _board.Notation.Node.Active = _board.TakesTouches = true;
    }

    /// <summary>
    /// Moves the field into another box, and scales the board with it. The board is not mirrored, even if the window
    /// is.
    /// </summary>
    private void MoveFieldTo(Box parent)
    {
        FieldRect.SetParent(parent);
        FieldRect.FillParent();
        var scale =
            GetSideLength(FieldRect)
            / GetSideLength(OriginalField)
            * _board.Camera.TileScreenSize
            / BoardPlaces.TileSize;
        _winFieldPlace.Scale = new(FieldRect.WorldScale.X < 0 ? -scale : scale, scale);
    }

    private static float GetSideLength(Box field) => MathF.Min(field.Size.X, field.Size.Y);
}
