using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>
/// Moves and scales the camera so that the board fills its area on the game screen. The board itself never moves.
/// </summary>
public sealed class CameraController : Component
{
    /// <summary>
    /// Fraction of the width of the board's area that the eight columns take. The rest is the margin on both sides.
    /// </summary>
    private const float TilesArea = 0.98285f;
    private const float BoardSize = 8 * BoardPlaces.TileSize;

    private Box? _field;
    private Box? _topEdge;

    /// <summary>Raised once for each scene, when the player can touch the board.</summary>
    public event Action? CameraPositionSet;

    /// <summary>
    /// Raised when the board has been fitted to the screen: at the start, and again when its area has changed, for
    /// example after a tablet was rotated.
    /// </summary>
    public event Action? Fitted;

    public bool IsCameraSet { get; private set; }

    /// <summary>The width of a tile in the game screen's units.</summary>
    public float TileScreenSize { get; private set; }

    /// <summary>
    /// Whether the board has been fitted to the screen. This happens some frames before <see cref="IsCameraSet"/>.
    /// </summary>
    private bool IsFitted => TileScreenSize > 0;

    /// <summary>
    /// Sets the area of the game screen that the board fills. Called once the size of the screen is known, and again
    /// when this area has moved.
    /// </summary>
    /// <param name="field">The area of the board, as wide as the tiles and their margin.</param>
    /// <param name="topEdge">A box on the upper edge of this area.</param>
    public void SetCameraPosition(Box field, Box topEdge)
    {
        var isFirst = _field is null;
        _field = field;
        _topEdge = topEdge;
        if (isFirst)
            Start(PositionRoutine());
        else if (IsFitted)
            Fit();
    }

    private IEnumerator<Wait> PositionRoutine()
    {
        yield return Wait.EndOfFrame;
        Fit();
        // Waits two frames, because windows that open together with the board need this time to follow the camera.
        yield return Wait.EndOfFrame;
        yield return Wait.EndOfFrame;
        IsCameraSet = true;
        World.Log.Notify(CameraPositionSet, static listener => listener());
    }

    private void Fit()
    {
        if (!_field.IsAlive() || !_topEdge.IsAlive() || _field.Size.X <= 0)
            return;
        var width = _field.Size.X;
        TileScreenSize = width * TilesArea / 8;
        World.Camera.HalfHeight *= BoardSize / (width * MathF.Abs(_field.WorldScale.X) * TilesArea);
        // Positions are read only now, because the game screen has followed the camera's new size.
        var margin = width * (1 - TilesArea) / 2 * _field.WorldScale.Y;
        var middle = Vector2.Transform(_field.Rect.Center, _field.ToWorld).X;
        World.Camera.Position += new Vector3(-middle, BoardSize / 2 - (_topEdge.WorldPosition.Y - margin), 0);
        World.Log.Notify(Fitted, static listener => listener());
    }

    protected override void OnActivated() => World.Screen.Resized += OnResized;

    protected override void OnDeactivated() => World.Screen.Resized -= OnResized;

    private void OnResized()
    {
        if (IsFitted)
            Start(FitAtEndOfFrame());
    }

    private IEnumerator<Wait> FitAtEndOfFrame()
    {
        yield return Wait.EndOfFrame;
        Fit();
    }
}
