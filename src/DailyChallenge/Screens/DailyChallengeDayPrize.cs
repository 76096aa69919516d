using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>The prize for a won day: a star, or the picture of the level if the game uses such pictures.</summary>
public sealed class DailyChallengeDayPrize : Component
{
    [Authored]
    private Image _star = null!;

    [Authored]
    private Image _picture = null!;

    [Authored]
    private Node _frame = null!;

    /// <param name="picture">Picture of the level, or null for the star.</param>
    public void Show(Picture? picture)
    {
        _star.Enabled = picture is null;
        _frame.Active = picture is not null;
        _picture.Picture = picture;
    }
}
