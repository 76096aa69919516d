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
    private float _scrollOffsetAfterResize = float.NaN;

    void ISizeHook.OnSizeChanged()
    {
        if (_list is null)
            return;
        _viewHeight = _list.Box.Size.Y;
        if (!_hasShownPlayer || Animating || _rows.Count == 0)
            return; // a leaderboard that is opening scrolls to the player's row by itself
        _list.Area.ScrollOffset = new(0, _middle - _viewHeight / 2);
        _scrollOffsetAfterResize = _list.Area.ScrollOffset.Y;
    }

    private void RememberMiddle(RowList list)
    {
        if (list.Box.Size.Y != _viewHeight || list.Area.ScrollOffset.Y == _scrollOffsetAfterResize)
            return;
        _middle = list.Area.ScrollOffset.Y + _viewHeight / 2;
        _scrollOffsetAfterResize = float.NaN;
    }
}
