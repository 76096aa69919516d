using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>A warning bubble above a piece. Its arrows show where the danger comes from.</summary>
public sealed class HintBubbleWarning : Component
{
    private static readonly Vector2 _offset = new(-0.105f, 0.135f);

    /// <summary>Right edge of the board's first column, the A file.</summary>
    private const float FirstColumnRightEdge = -3 * BoardPlaces.TileSize;

    /// <summary>The parts of the bubble, from back to front.</summary>
    [Authored]
    private Sprite[] _sprites = [];

    [Authored]
    private Sprite _icon = null!;
    private readonly List<HintNextMoveDirection> _directions = [];
    private MarkPlace _place;
    private Color _color;
    private DrawLayer _layer;

    public IReadOnlyList<HintNextMoveDirection> Directions => _directions;

    public void Show(MarkPlace tile, Color color)
    {
        _directions.Clear();
        // On the A file of a large board, the bubble would cover the row's number and reach beyond the board.
        var isOnRight = ScreenUtils.IsTablet && tile.Position.X < FirstColumnRightEdge;
        var offset = isOnRight ? _offset with { X = -_offset.X } : _offset;
        foreach (var sprite in _sprites)
            sprite.Node.Scale = new(isOnRight ? -1 : 1, 1);
        _place = tile + offset;
        _color = color;
        _layer = DrawLayer.Default;
        Node.Position = _place.Position;
        _icon.Color = color;
        SetSortingOrder(tile.Order);
    }

    public void Add(HintNextMoveDirection direction, float angle)
    {
        _directions.Add(direction);
        direction.Show(_place, angle, HintConstants.Bubble, isThreat: true, _color);
        SetSortingOrder(_place.Order);
    }

    /// <summary>Draws the bubble directly in front of things with this sorting order.</summary>
    public void SetSortingOrder(int order)
    {
        _place = _place with { Order = order };
        for (var i = 0; i < _sprites.Length; i++)
            _sprites[i].Order = new(_layer, order + i + 1);
        foreach (var direction in _directions)
            direction.Order = new(_layer, order + _sprites.Length);
    }

    public void SetSortingLayer(DrawLayer layer)
    {
        _layer = layer;
        SetSortingOrder(_place.Order);
    }
}
