using System.Numerics;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Game;

/// <summary>
/// Covers what the lesson speaks of, a square of the board or a part of the game screen, and stays on it when a tablet is turned.
/// </summary>
public sealed class LessonPlace : Component
{
    private static CameraController Camera => ProjectContext.GetInstance<CameraController>()!;
    private Action? _cover;

    public void Follow(ChessSquare square) => Follow(() => Cover(BoardPlaces.Centre(square), new(0.5f), new(Camera.TileScreenSize)));

    public void Follow(Box target, Vector2 extraSize = default) => Follow(() =>
    {
        if (target.Alive) Cover(target.WorldPosition, target.Pivot, target.Size + extraSize);
    });

    protected override void OnActivated()
    {
        Camera.Fitted += CoverAgain;
        CoverAgain();
    }

    protected override void OnDeactivated() => Camera.Fitted -= CoverAgain;

    private void Follow(Action cover)
    {
        _cover = cover;
        cover();
    }

    private void CoverAgain() => _cover?.Invoke();

    private void Cover(Vector3 place, Vector2 pivot, Vector2 size)
    {
        Box.Pivot = pivot;
        Box.ExtraSize = size;
        Box.WorldPosition = place;
    }
}
