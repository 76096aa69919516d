using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>Tutorial pages of an event. A pack can contain several variants.</summary>
[PackSafe]
public sealed class LiveOpsTutorialPages
{
    [Authored]
    public LiveOpsTutorialPagesVariant[] Variants = [];

    [Authored]
    private int _variant;

    public void SetVariant(int variant) => _variant = variant;

    /// <summary>Returns the pages of the selected variant, or null if there are none.</summary>
    public Asset<LiveOpsSliderPage>[]? GetPages()
    {
        if (Variants.Length == 0)
            return null;
        if (_variant < 0 || _variant >= Variants.Length)
            _variant = 0;
        return Variants[_variant].Pages;
    }

    public int GetPagesCount() => GetPages()?.Length ?? 0;
}

public sealed class LiveOpsTutorialPagesVariant
{
    [Authored]
    public Asset<LiveOpsSliderPage>[] Pages = [];
}

/// <summary>Templates for all types of rewards.</summary>
[PackSafe]
public sealed class LiveOpsRewardPopupPagesScriptable
{
    [Authored]
    public LiveOpsRewardPopupItemSetup[] Items = [];

    /// <summary>Returns the template for a type of reward, or null if the event cannot show this type.</summary>
    public LiveOpsSliderPageRewardBase? GetTemplate(LiveOpsRewardType type) =>
        Array.Find(Items, item => item.RewardType == type)?.Template.Value;
}

public sealed class LiveOpsRewardPopupItemSetup
{
    [Authored]
    public LiveOpsRewardType RewardType;

    [Authored]
    public Asset<LiveOpsSliderPageRewardBase> Template;
}

/// <summary>Elements for the middle of the finish popup.</summary>
[PackSafe]
public sealed class LiveOpsFinishPopupItemsScriptable
{
    [Authored]
    public LiveOpsFinishElementSetup EventIcon = new();

    [Authored]
    public LiveOpsFinishElementSetup Medals = new();

    /// <summary>Returns the medals if the player has finished all postcards, otherwise the icon of the event.</summary>
    public (LiveOpsFinishLayoutBase Template, float Offset) GetTemplateAndOffset(
        EventFinishedPopUpSettings.EventFinishStatus status,
        LiveOpsEventType type
    )
    {
        var element =
            status == EventFinishedPopUpSettings.EventFinishStatus.All && type == LiveOpsEventType.postcard
                ? Medals
                : EventIcon;
        return (element.Template.Value, element.OffsetBefore);
    }
}

public sealed class LiveOpsFinishElementSetup
{
    [Authored]
    public Asset<LiveOpsFinishLayoutBase> Template;

    /// <summary>Additional space above the element.</summary>
    [Authored]
    public float OffsetBefore;
}
