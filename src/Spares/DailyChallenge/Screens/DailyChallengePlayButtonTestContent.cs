using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>Visible content without a function, to test how much fits on the button.</summary>
public sealed class DailyChallengePlayButtonTestContent : DailyChallengePlayButtonAbstractContent
{
    [Authored]
    public Box RectTransform { get; private set; } = null!;

    [Authored]
    public SizeHint LayoutElement { get; private set; } = null!;

    public void Show() => Node.Active = true;

    public void Hide() => Node.Active = false;
}
