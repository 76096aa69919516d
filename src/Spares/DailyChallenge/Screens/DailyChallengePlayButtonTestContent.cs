using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>Can be seen on its button and does nothing else: for trying out what there is room for.</summary>
public sealed class DailyChallengePlayButtonTestContent : DailyChallengePlayButtonAbstractContent
{
    [Authored] public Box RectTransform { get; private set; } = null!;
    [Authored] public SizeHint LayoutElement { get; private set; } = null!;

    public void Show() => Node.Active = true;
    public void Hide() => Node.Active = false;
}
