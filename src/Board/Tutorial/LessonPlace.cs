using System.Numerics;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>
/// Keeps a text or highlight of the tutorial over a square of the board or a part of the game screen, also when the
/// layout changes.
/// </summary>
public sealed class LessonPlace : Component
{
    /// <summary>Distance between the box and a square below it, in units of the screen.</summary>
    private const float GapAboveSquare = 16;

    private Action? _moveToTarget;

    /// <summary>Camera of the board. Null without a game, for example when a test shows only this template.</summary>
    private static CameraController? Camera =>
        ProjectContext.TryGetInstance<CameraController>(out var camera) ? camera : null;

    public void Follow(ChessSquare square) =>
        Follow(() => SetPositionAndSize(BoardPlaces.Centre(square), new(Camera!.TileScreenSize)));

    /// <summary>Keeps the text just above a square.</summary>
    /// <param name="size">Box whose size the text gets.</param>
    public void FollowAbove(ChessSquare square, Box size) =>
        Follow(() =>
        {
            if (!size.Alive)
                return;
            var tile = Camera!.TileScreenSize;
            var distance = (tile + size.Size.Y) / 2 + GapAboveSquare;
            SetPositionAndSize(
                BoardPlaces.Centre(square) + new Vector3(0, distance * BoardPlaces.TileSize / tile, 0),
                size.Size
            );
        });

    public void Follow(Box target) =>
        Follow(() =>
        {
            if (target.Alive)
                SetPositionAndSize(new(Vector2.Transform(target.Rect.Center, target.ToWorld), 0), target.Size);
        });

    protected override void OnActivated()
    {
        Camera?.Fitted += MoveToTarget;
        MoveToTarget();
    }

    protected override void OnDeactivated() => Camera?.Fitted -= MoveToTarget;

    private void Follow(Action moveToTarget)
    {
        _moveToTarget = moveToTarget;
        moveToTarget();
    }

    private void MoveToTarget() => _moveToTarget?.Invoke();

    private void SetPositionAndSize(Vector3 middle, Vector2 size)
    {
        Box.ExtraSize = size;
        Box.WorldPosition = middle;
    }
}
