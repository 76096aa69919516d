using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Tournaments;

/// <summary>This part keeps the same rows in the middle of the leaderboard while the window is resized.</summary>
public sealed partial class LeaderboardView : ISizeHook
{
    private float _viewHeight;
    private float _middle;

    /// <summary>
    /// Scroll position that was set after a resize. Any other position comes from the player or an animation.
    /// </summary>
    private float _scrolledByResize = float.NaN;

    void ISizeHook.OnSizeChanged()
    {
        if (_list is null)
            return;
        _viewHeight = _list.Box.Size.Y;
        if (!_hasShownPlayer || Animating || _rows.Count == 0)
            return; // a leaderboard that is opening scrolls to the player's row by itself
        _list.Area.Scrolled = new(0, _middle - _viewHeight / 2);
        _scrolledByResize = _list.Area.Scrolled.Y;
    }

    private void RememberMiddle(RowList list)
    {
        if (list.Box.Size.Y != _viewHeight || list.Area.Scrolled.Y == _scrolledByResize)
            return;
        _middle = list.Area.Scrolled.Y + _viewHeight / 2;
        _scrolledByResize = float.NaN;
    }
}
