using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>What the player gets for a day: a star, or the day's own picture where days have some.</summary>
public sealed class DailyChallengeDayPrize : Component
{
    [Authored] private Image _star = null!, _picture = null!;
    [Authored] private Node _frame = null!;

    /// <param name="picture">Null for the star.</param>
    public void Show(Picture? picture)
    {
        _star.Enabled = picture is null;
        _frame.Active = picture is not null;
        _picture.Picture = picture;
    }
}
