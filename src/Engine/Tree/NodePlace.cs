using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// This part holds the node's position, rotation and scale. World values are computed when they are read, and cached
/// until the node or a parent moves. If a node is marked as outdated, all nodes below it are too.
/// </summary>
public partial class Node
{
    private Vector3 _position;
    private float _turn;
    private Vector2 _scale = Vector2.One;

    private bool _isPlaceOutdated = true;
    private Matrix3x2 _toWorld;
    private float _worldDepth;
    private float _worldTurn;
    private Vector2 _worldScale;

    /// <summary>
    /// Position in the parent's space, relative to the parent's pivot. Z is the depth, and smaller values are nearer.
    /// </summary>
    public Vector3 Position
    {
        get => GetLocalPosition(_position);
        set
        {
            var old = Position;
            if (old == value)
                return;
            SetLocalPosition(ref _position, value);
            PlaceChanged();
            if (old.Z != value.Z)
                World.Renderer.InvalidateDrawList(this);
        }
    }

    /// <summary>Rotation relative to the parent in degrees, counter-clockwise.</summary>
    public float Turn
    {
        get => _turn;
        set
        {
            if (_turn == value)
                return;
            _turn = value;
            PlaceChanged();
        }
    }

    /// <summary>
    /// Scale relative to the parent. Often negative, because windows are mirrored for right-to-left languages.
    /// </summary>
    public Vector2 Scale
    {
        get => _scale;
        set
        {
            if (_scale == value)
                return;
            _scale = value;
            PlaceChanged();
        }
    }

    /// <summary>
    /// Transformation from the node's own space to the world's, including rotation and scale of all parents.
    /// </summary>
    public Matrix3x2 ToWorld
    {
        get
        {
            UpdatePlace();
            return _toWorld;
        }
    }

    public float WorldDepth
    {
        get
        {
            UpdatePlace();
            return _worldDepth;
        }
    }

    public Vector3 WorldPosition
    {
        get
        {
            UpdatePlace();
            return new(_toWorld.Translation, _worldDepth);
        }
        set
        {
            if (_parent is not { } parent)
            {
                Position = value;
                return;
            }
            if (!Matrix3x2.Invert(parent.ToWorld, out var back))
                return; // no position to set, because all positions are the same inside a parent with a scale of 0
            Position = new(Vector2.Transform(new(value.X, value.Y), back), value.Z - parent.WorldDepth);
        }
    }

    public float WorldTurn
    {
        get
        {
            UpdatePlace();
            return _worldTurn;
        }
        set => Turn = _parent is { } parent ? (value - parent.WorldTurn) * MirrorSign(parent.WorldScale) : value;
    }

    /// <summary>Product of the scales of this node and all its parents.</summary>
    public Vector2 WorldScale
    {
        get
        {
            UpdatePlace();
            return _worldScale;
        }
    }

    /// <summary>
    /// Marks everything that depends on this node's position or size as outdated, and requests a new frame.
    /// </summary>
    internal void PlaceChanged()
    {
        if (!_isPlaceOutdated)
            MarkPlaceOutdated();
        if (ActiveInTree)
            World.Renderer.InvalidateLook(this);
    }

    private void MarkPlaceOutdated()
    {
        _isPlaceOutdated = true;
        foreach (var child in _children)
            if (!child._isPlaceOutdated)
                child.MarkPlaceOutdated();
    }

    private protected void UpdatePlace()
    {
        if (!_isPlaceOutdated)
            return;
        _parent?.UpdatePlace();
        UpdateSize();
        _isPlaceOutdated = false;
        if (PlacementByCamera is { } hanging)
        {
            _toWorld = Matrix3x2.CreateScale(hanging.Scale) * Matrix3x2.CreateTranslation(hanging.Position);
            _worldDepth = _position.Z;
            _worldTurn = 0;
            _worldScale = new(hanging.Scale);
            return;
        }
        var place = GetLocalPosition(_position);
        var own = Matrix3x2.CreateScale(_scale);
        if (_turn != 0)
            own *= Matrix3x2.CreateRotation(_turn * (MathF.PI / 180));
        own.Translation = new(place.X, place.Y);
        if (_parent is { } parent)
        {
            _toWorld = own * parent._toWorld;
            _worldDepth = parent._worldDepth + place.Z;
            _worldTurn = parent._worldTurn + _turn * MirrorSign(parent._worldScale);
            _worldScale = parent._worldScale * _scale;
        }
        else
        {
            _toWorld = own;
            _worldDepth = place.Z;
            _worldTurn = _turn;
            _worldScale = _scale;
        }
    }

    /// <summary>Position that the camera gives to a root canvas, or null for all other nodes.</summary>
    private protected virtual CanvasPlacement? PlacementByCamera => null;

    private protected virtual void UpdateSize() { }

    private protected virtual Vector3 GetLocalPosition(Vector3 stored) => stored;

    private protected virtual void SetLocalPosition(ref Vector3 stored, Vector3 value) => stored = value;

    /// <summary>Returns -1 inside a mirrored parent, where a counter-clockwise rotation looks clockwise.</summary>
    private static float MirrorSign(Vector2 scale) => scale.X * scale.Y < 0 ? -1 : 1;
}

/// <summary>
/// Position of a root canvas in front of the camera: its size in units, its middle in the world, and the world size of
/// one unit.
/// </summary>
internal readonly record struct CanvasPlacement(Vector2 Size, Vector2 Position, float Scale);
