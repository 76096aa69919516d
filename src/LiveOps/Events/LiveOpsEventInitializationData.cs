using KivoChess.Core;

namespace KivoChess.LiveOps;

public delegate void LiveOpsEventDelegate(LiveOpsEvent liveOpsEvent);
public delegate void LiveOpsEventStateChanged(LiveOpsEvent liveOpsEvent, LiveOpsEventState state);
public delegate void LiveOpsEventProgressChanged(LiveOpsEvent liveOpsEvent, LiveOpsEventProgress progress);
public delegate void LiveOpsEventApplyReward(int eventId, List<LiveOpsRewardItem_v3> rewards);

/// <summary>What all events share, and whom they tell.</summary>
/// <param name="CanShowBanner">Once for each event: its banner is there.</param>
/// <param name="CanShowFullUi">Once for each event: everything is there.</param>
public sealed record LiveOpsEventInitializationData(
    ILiveOpsProgressCollection ProgressCollection, LiveOpsResourceManager ResourceManager, IJsonProvider JsonProvider, LiveOpsController Controller,
    LiveOpsEventStateChanged StateChanged, LiveOpsEventProgressChanged ProgressChanged, LiveOpsEventApplyReward ApplyReward,
    LiveOpsEventDelegate CanShowBanner, LiveOpsEventDelegate CanShowFullUi);
