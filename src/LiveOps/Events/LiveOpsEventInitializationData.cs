using KivoChess.Core;

namespace KivoChess.LiveOps;

public delegate void LiveOpsEventDelegate(LiveOpsEvent liveOpsEvent);
public delegate void LiveOpsEventStateChanged(LiveOpsEvent liveOpsEvent, LiveOpsEventState state);
public delegate void LiveOpsEventProgressChanged(LiveOpsEvent liveOpsEvent, LiveOpsEventProgress progress);
public delegate void LiveOpsEventApplyReward(int eventId, List<LiveOpsRewardItem_v3> rewards);

/// <summary>Services and callbacks that all events share.</summary>
/// <param name="CanShowBanner">
/// Called when an event's banner can be shown, and again if one of its packs cannot be used.
/// </param>
/// <param name="CanShowFullUi">Called once for each event, when all its packs are loaded.</param>
public sealed record LiveOpsEventInitializationData(
    ILiveOpsProgressCollection ProgressCollection,
    LiveOpsResourceManager ResourceManager,
    IJsonProvider JsonProvider,
    LiveOpsController Controller,
    LiveOpsEventStateChanged StateChanged,
    LiveOpsEventProgressChanged ProgressChanged,
    LiveOpsEventApplyReward ApplyReward,
    LiveOpsEventDelegate CanShowBanner,
    LiveOpsEventDelegate CanShowFullUi
);
