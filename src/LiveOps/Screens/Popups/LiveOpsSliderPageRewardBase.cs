/*
 * Stores the reward before OnShow, which subclasses use to fill the page, and takes the height
 * last, so that it reflects what OnShow has set.
 */
using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>A page that shows one reward.</summary>
[PackSafe]
public class LiveOpsSliderPageRewardBase : LiveOpsSliderPage
{
    public LiveOpsRewardItem_v3? RewardItem { get; private set; }

    public float ShowAndGetHeight(LiveOpsRewardItem_v3 item)
    {
        RewardItem = item;
        OnShow();
        return ShowAndGetHeight();
    }

    public void Hide() => OnHide();

    protected virtual void OnShow() { }

    protected virtual void OnHide() { }
}
