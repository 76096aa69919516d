using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>Takes away what only long phones have room for. Tablets have it always.</summary>
public sealed class DailyChallengeObjectStateController : Component
{
    /// <summary>Height to width.</summary>
    private const float ShortDaysAspectLimit = 1.8f;

    [Authored] private Box _parent = null!;

    protected override void OnStarted() => Node.Active = ScreenUtils.IsTablet || _parent.Size.Y / _parent.Size.X > ShortDaysAspectLimit;
}
