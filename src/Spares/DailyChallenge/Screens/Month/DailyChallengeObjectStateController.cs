using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>Hides an element on short phones, because they have no room for it.</summary>
public sealed class DailyChallengeObjectStateController : Component
{
    /// <summary>Ratio of height to width up to which a phone counts as short.</summary>
    private const float ShortDaysAspectLimit = 1.8f;

    [Authored]
    private Box _parent = null!;

    protected override void OnStarted() =>
        Node.Active = ScreenUtils.IsTablet || _parent.Size.Y / _parent.Size.X > ShortDaysAspectLimit;
}
