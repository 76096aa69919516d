using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>Shows a copy of the board that always fills its box.</summary>
public sealed class CopiedBoard : Component, ISizeHook
{
    private Node? _board;

    /// <summary>Replaces the copy with a new one of the current board.</summary>
    public void Copy()
    {
        _board?.Destroy();
        _board = Service<GameController>().CopyTilesAndToWinField(Box, keepScale: false);
    }

    void ISizeHook.OnSizeChanged() => _board?.Scale = new(Box.Size.X / (8 * BoardPlaces.TileSize));
}
