/*
 * Sends the analytics events that follow an offer: popup opened, button pressed, and final status.
 * Opening fixes the reason and popup type and restarts both counters, and the later events reuse
 * these fields, so it has to come before the actions. An offer that starts without a popup gets
 * its type and first try from GetReward instead. The status depends on _isAccepted and _isSpecial,
 * so these must be set before it is sent.
 */
using KivoChess.Native;

namespace KivoChess.Offers;

/// <summary>Reason for showing the popup, as reported to analytics.</summary>
public enum AnalyticsShowReason
{
    no_ads = 0,
    no_internet = 1,
    success = 2,
}

public enum AnalyticsPopup
{
    icon_based = 0,
    text_based = 1,
    no_ads = 2,
    no_popup = 3,
    custom = 4,
}

public enum AnalyticsAction
{
    close = 0,
    action = 1,
    custom_button = 2,
}

/// <summary>This part sends analytics about the popups.</summary>
public sealed partial class RewardedManager
{
    private enum AnalyticsEvents
    {
        rewarded_popup_open = 0,
        rewarded_popup_action = 1,
        rewarded_popup_status = 2,
    }

    private AnalyticsPopup _lastPopup;
    private AnalyticsShowReason _lastReason;
    private int _tries;
    private int _attempts; // number of requested videos, and of pressed buttons except the close button

    public void SendAnalyticsPopupOpen()
    {
        var item = RewardedItem!;
        var missing = IsReachable ? AnalyticsShowReason.no_ads : AnalyticsShowReason.no_internet;
        var isNoAd = Reason == OpenReason.no_ads;
        // The request that led to a no_ads popup already counts as a try, so two presses of action
        // give 3 tries there, but 2 in a show_popup one.
        _tries = isNoAd ? 1 : 0;
        _attempts = 0;
        // A no_ads popup keeps a missing-video reason even if a video has loaded meanwhile.
        _lastReason = !isNoAd && IsRewardedReady ? AnalyticsShowReason.success : missing;
        // The first match wins, so a no_ads popup is not reported as custom, even with custom
        // content.
        _lastPopup =
            isNoAd ? AnalyticsPopup.no_ads
            : item.IsCustomContent || item.IsCustomAdButton || item.IsCustomCancelButton ? AnalyticsPopup.custom
            : item.IsGraphicPopup ? AnalyticsPopup.icon_based
            : AnalyticsPopup.text_based;
        KivoLaneAnalytics
            .Create(AnalyticsEvents.rewarded_popup_open)
            .AddParam("reason", _lastReason)
            .AddParam("placement", item.Placement)
            .AddParam("is_ready", IsRewardedReady ? 1 : 0)
            .AddParam("type", _lastPopup)
            .Send();
    }

    public void SendAnalyticsPopupAction(AnalyticsAction action)
    {
        // A custom_button press raises only the attempts. A close raises neither counter, but is
        // still sent.
        if (action == AnalyticsAction.action)
            _tries++;
        if (action != AnalyticsAction.close)
            _attempts++;
        KivoLaneAnalytics
            .Create(AnalyticsEvents.rewarded_popup_action)
            .AddParam("action", action)
            .AddParam("attempt", _attempts)
            .AddParam("reason", _lastReason)
            .AddParam("placement", RewardedItem!.Placement)
            .AddParam("is_ready", IsRewardedReady ? 1 : 0)
            .AddParam("type", _lastPopup)
            .Send();
    }

    /// <summary>Called once for each offer: with the reward, or at the end if there was none.</summary>
    private void SendAnalyticsPopupStatus() =>
        KivoLaneAnalytics
            .Create(AnalyticsEvents.rewarded_popup_status)
            .AddParam("placement", RewardedItem!.Placement)
            .AddParam("type", _lastPopup)
            .AddParam(
                "state",
                !_isAccepted ? 0
                    : _isSpecial ? 2
                    : 1
            )
            .AddParam("attempt", _tries)
            .Send();
}
