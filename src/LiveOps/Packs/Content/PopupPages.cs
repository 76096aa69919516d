using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>The pages that explain an event. A pack may bring several variants of them.</summary>
[PackSafe]
public sealed class LiveOpsTutorialPages
{
    [Authored] public LiveOpsTutorialPagesVariant[] Variants = [];
    [Authored] private int _variant;

    public void SetVariant(int variant) => _variant = variant;

    /// <summary>Null without any.</summary>
    public Asset<LiveOpsSliderPage>[]? GetPages()
    {
        if (Variants.Length == 0) return null;
        if (_variant < 0 || _variant >= Variants.Length) _variant = 0;
        return Variants[_variant].Pages;
    }

    public int GetPagesCount() => GetPages()?.Length ?? 0;
}

public sealed class LiveOpsTutorialPagesVariant
{
    [Authored] public Asset<LiveOpsSliderPage>[] Pages = [];
}

/// <summary>How each type of reward is shown.</summary>
[PackSafe]
public sealed class LiveOpsRewardPopupPagesScriptable
{
    [Authored] public LiveOpsRewardPopupItemSetup[] Items = [];

    /// <summary>Null for a type that the event cannot show.</summary>
    public LiveOpsSliderPageRewardBase? GetTemplate(LiveOpsRewardType type) => Array.Find(Items, item => item.RewardType == type)?.Template.Value;
}

public sealed class LiveOpsRewardPopupItemSetup
{
    [Authored] public LiveOpsRewardType RewardType;
    [Authored] public Asset<LiveOpsSliderPageRewardBase> Template;
}

/// <summary>What stands in the middle of the farewell.</summary>
[PackSafe]
public sealed class LiveOpsFinishPopupItemsScriptable
{
    [Authored] public LiveOpsFinishElementSetup EventIcon = new();
    [Authored] public LiveOpsFinishElementSetup Medals = new();

    /// <summary>Who has finished all postcards sees what he won; everybody else the event's sign.</summary>
    public (LiveOpsFinishLayoutBase Template, float Offset) GetTemplateAndOffset(EventFinishedPopUpSettings.EventFinishStatus status, LiveOpsEventType type)
    {
        var element = status == EventFinishedPopUpSettings.EventFinishStatus.All && type == LiveOpsEventType.postcard ? Medals : EventIcon;
        return (element.Template.Value, element.OffsetBefore);
    }
}

public sealed class LiveOpsFinishElementSetup
{
    [Authored] public Asset<LiveOpsFinishLayoutBase> Template;

    /// <summary>Extra room above it.</summary>
    [Authored] public float OffsetBefore;
}
