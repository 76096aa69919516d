using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>Holds a copy of the board that fills its box, also after the box has changed its size.</summary>
public sealed class CopiedBoard : Component, ISizeHook
{
    private Node? _board;

    /// <summary>Replaces the copy by one of the board as it looks now.</summary>
    public void Copy()
    {
        _board?.Destroy();
        _board = Service<GameController>().CopyTilesAndToWinField(Box, keepScale: false);
    }

    void ISizeHook.OnSizeChanged() => _board?.Scale = new(Box.Size.X / (8 * BoardPlaces.TileSize));
}
