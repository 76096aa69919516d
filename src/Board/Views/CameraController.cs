using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>
/// Fits the view to the game screen, so that the board fills the room which the screen keeps for it. The board itself never
/// moves: the camera does, and takes the screen along.
/// </summary>
public sealed class CameraController : Component
{
    /// <summary>The share of the field's width that the eight columns take; the rest is an even margin.</summary>
    private const float TilesArea = 0.98285f;
    private const float BoardSize = 8 * BoardPlaces.TileSize;

    private Box? _field, _topEdge;

    /// <summary>Raised once for each scene: from now on the board may be touched.</summary>
    public event Action? CameraPositionSet;

    /// <summary>The board has another size on the screen: at first, and when a tablet was turned.</summary>
    public event Action? Fitted;

    public bool IsCameraSet { get; private set; }

    /// <summary>The width of a tile in the game screen's units.</summary>
    public float TileScreenSize { get; private set; }

    /// <summary>Some frames before the board may be touched. Its place can move from then on.</summary>
    private bool IsFitted => TileScreenSize > 0;

    /// <summary>Called when the game screen has its size.</summary>
    /// <param name="field">As wide as the board with its margin.</param>
    /// <param name="topEdge">Lies on the upper edge of that field, not of the room above it.</param>
    public void SetCameraPosition(Box field, Box topEdge)
    {
        var isFirst = _field is null;
        (_field, _topEdge) = (field, topEdge);
        if (isFirst) Start(PositionRoutine());
        else if (IsFitted) Fit();
    }

    private IEnumerator<Wait> PositionRoutine()
    {
        yield return Wait.EndOfFrame;
        Fit();
        // What opens together with the board gets two frames to follow the camera before it is shown.
        yield return Wait.EndOfFrame;
        yield return Wait.EndOfFrame;
        IsCameraSet = true;
        World.Log.Notify(CameraPositionSet, static listener => listener());
    }

    private void Fit()
    {
        if (!_field.IsAlive() || !_topEdge.IsAlive() || _field.Size.X <= 0) return;
        var width = _field.Size.X;
        TileScreenSize = width * TilesArea / 8;
        World.Camera.Size *= BoardSize / (width * MathF.Abs(_field.WorldScale.X) * TilesArea);
        // Read anew: the screen has followed the camera's new size, and will follow its move.
        var margin = width * (1 - TilesArea) / 2 * _field.WorldScale.Y;
        var middle = Vector2.Transform(_field.Rect.Center, _field.ToWorld).X;
        World.Camera.Position += new Vector3(-middle, BoardSize / 2 - (_topEdge.WorldPosition.Y - margin), 0);
        World.Log.Notify(Fitted, static listener => listener());
    }

    protected override void OnActivated() => World.Screen.Turned += OnTurned;
    protected override void OnDeactivated() => World.Screen.Turned -= OnTurned;

    private void OnTurned()
    {
        if (IsFitted) Start(FitAtEndOfFrame());
    }

    private IEnumerator<Wait> FitAtEndOfFrame()
    {
        yield return Wait.EndOfFrame;
        Fit();
    }
}
