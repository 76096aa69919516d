using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui;
using static KivoChess.Core.ProjectContext;

namespace KivoChess.Board;

/// <summary>The board's field, for a result that shows the board itself instead of a copy.</summary>
public interface IWinGameFieldRoot
{
    /// <summary>What is carried: as wide as the board with its margin.</summary>
    Box FieldRect { get; }

    /// <summary>The board's shadow, which stays on the game screen and may fade there.</summary>
    Group ShadowInGame { get; }

    /// <summary>How much larger the field is on the game screen than something of this width: the scale with which an animation begins.</summary>
    Vector2 GetScaleParent(float width);

    /// <summary>Less than 1 where the field would leave no room beside it.</summary>
    Vector2 GetPreviewScale();

    /// <summary>Takes the field into a result, where it fills this box.</summary>
    void OnBeforeWinAnimationInWinScreen(Box parentGameField);
    void OnAfterWinAnimationInWinScreen(int sortOrder);

    /// <summary>Takes it back, and the board out of it, so that the game can go on.</summary>
    void OnBeforeWinAnimationInGameScreen(Box oldParent, int order);
}

/// <summary>Travels in place of the game screen's own field, which has to stay, because the camera measures by it.</summary>
public sealed class WinGameFieldRoot : IWinGameFieldRoot
{
    private const float FieldOffsetWidth = 8;

    private readonly BoardView _board = Service<BoardView>();
    private readonly GameScreenVc _screen;
    private readonly Canvas _content;
    private readonly Node _winFieldPlace;
    private readonly List<(Visual Part, Node Parent, DrawOrder? Order)> _movedParts = [];

    /// <param name="screen">The board has found its place there.</param>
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

    public Vector2 GetScaleParent(float width) => new(GetSide(OriginalField) / width);

    /// <summary>The other way round: the scale with which the field itself is as wide as that.</summary>
    public Vector2 GetScaleInParent(float parentWidth) => new(parentWidth / GetSide(OriginalField));

    public Vector2 GetPreviewScale() => new(MathF.Min((_screen.Box.Size.X - 2 * FieldOffsetWidth) / GetSide(OriginalField), 1));

    /// <summary>Tiles and pieces keep their places on the board. From now on they are covered by whatever covers the field.</summary>
    public void MoveTilesAndPiecesToWinField()
    {
        _board.Notation.Node.Active = _board.TakesTouches = false;
        foreach (var part in (Visual[])[.. _board.Tiles, .. Service<KivoChessGameGUI>().Pieces.Values.OrderBy(static piece => piece.SortingOrder)])
        {
            _movedParts.Add((part, part.Node.Parent!, part.Order));
            part.Node.SetParent(_winFieldPlace);
            part.Order = null;
        }
    }

    public IWinGameField SetWinGameField(TemplateWinGameField template)
    {
        var field = template.Copy(_winFieldPlace);
        field.Node.Index = 0;       // the pieces of the last row stand over its edge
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

    /// <summary>The board takes the same part of the field everywhere, and is not mirrored with a window.</summary>
    private void MoveFieldTo(Box parent)
    {
        FieldRect.SetParent(parent);
        FieldRect.Fill();
        var scale = GetSide(FieldRect) / GetSide(OriginalField) * _board.Camera.TileScreenSize / BoardPlaces.TileSize;
        _winFieldPlace.Scale = new(FieldRect.WorldScale.X < 0 ? -scale : scale, scale);
    }

    private static float GetSide(Box field) => MathF.Min(field.Size.X, field.Size.Y);
}
