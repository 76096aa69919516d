namespace KivoChess.LiveOps;

/// <summary>What the popups of an event show, out of its resources. Each is null where the pack has none.</summary>
public sealed class LiveOpsEventResourcesManager(LiveOpsResourceManager resourceManager, LiveOpsEventConfig config)
{
    private readonly int _packId = config.ResourcePack?.Id ?? 0;

    public LiveOpsTutorialPages? GetTutorialPages() => Load<LiveOpsTutorialPages>();
    public LiveOpsRewardPopupPagesScriptable? GetRewardsPopupSettings() => Load<LiveOpsRewardPopupPagesScriptable>();
    public LiveOpsFinishPopupItemsScriptable? GetFinishPopupSettings() => Load<LiveOpsFinishPopupItemsScriptable>();

    private T? Load<T>() where T : class => resourceManager.LoadResource<T>(_packId, LiveOpsResourceType.ResourcePack);
}
