namespace KivoChess.LiveOps;

/// <summary>
/// Loads the contents of an event's popups from its resource pack. The methods return null if the pack has none.
/// </summary>
public sealed class LiveOpsEventResourcesManager(LiveOpsResourceManager resourceManager, LiveOpsEventConfig config)
{
    private readonly int _packId = config.ResourcePack?.Id ?? 0;

    public LiveOpsTutorialPages? GetTutorialPages() => Load<LiveOpsTutorialPages>();

    public LiveOpsRewardPopupPagesScriptable? GetRewardsPopupSettings() => Load<LiveOpsRewardPopupPagesScriptable>();

    public LiveOpsFinishPopupItemsScriptable? GetFinishPopupSettings() => Load<LiveOpsFinishPopupItemsScriptable>();

    private T? Load<T>()
        where T : class => resourceManager.LoadResource<T>(_packId, LiveOpsResourceType.ResourcePack);
}
