using System.Globalization;
using static KivoChess.LiveOps.LiveOpsAnalytics;

namespace KivoChess.LiveOps;

/// <summary>This part handles the levels of an event and their rewards.</summary>
public sealed partial class LiveOpsEvent
{
    /// <summary>Returns null if the levels are not loaded yet.</summary>
    public List<LiveOpsLevel>? GetAllLevels() => Implementation.LevelsProgress?.Levels;

    public LiveOpsLevel? GetLevel(string? levelId) =>
        IsEventInitialized ? Implementation.LevelsProgress?.GetLevel(levelId) : null;

    /// <summary>Returns all levels of the stage that contains this level.</summary>
    public List<LiveOpsLevel>? GetStageLevels(string? levelId) =>
        GetLevel(levelId) is { } level ? Implementation.GetLevels(level.Stage) : null;

    public void SetLevelProgress(string levelId, float progress)
    {
        if (Implementation.SetLevelProgress(levelId, progress))
            Save();
    }

    public void SetLevelComplete(string levelId)
    {
        var changed = Implementation.SetLevelProgress(levelId, 1);
        if (UpdateState(allowFinish: false) || changed)
            Save();
    }

    public List<LiveOpsRewardItem_v3>? GetAvailableRewards() => Implementation.GetAvailableRewards();

    public List<LiveOpsRewardItem_v3>? GetAvailableRewards(int completeLevels) =>
        Implementation.GetAvailableRewards(completeLevels);

    /// <summary>
    /// Grants the rewards that the player has reached, each medal only once. Returns whether there were any.
    /// </summary>
    public bool ApplyReward()
    {
        var rewards = GetAvailableRewards()
            ?.FindAll(reward => reward.Id == 0 || Progress.SetNonSyncableCustomValue(GetMedalKey(reward), null));
        if (rewards is not { Count: > 0 })
            return false;
        LiveOpsApplyRewards(this, rewards);
        Awards.ApplyIfExists(rewards);
        _initializationData.ApplyReward(Id, rewards);
        Progress.NotVisitedRewards = rewards;
        Save();
        return true;
    }

    /// <summary>
    /// Returns the key under which a granted medal is saved. If several stages grant the same medal, the key also says
    /// how often it has been granted.
    /// </summary>
    private string GetMedalKey(LiveOpsRewardItem_v3 medal)
    {
        var progress = Implementation.LevelsProgress!;
        var completeLevels = progress.Levels!.Count - Implementation.IncompleteLevels;
        var count = Awards.Count(medal.Id, progress.Rewards!.Where(reward => reward.level <= completeLevels));
        return count > 1 ? $"Medal{medal.Id}-{count}" : $"Medal{medal.Id}";
    }

    /// <summary>Marks the rewards as seen by the player. Returns false if there were none.</summary>
    public bool VisitReward()
    {
        if (Progress.NotVisitedRewards is null)
            return false;
        Progress.NotVisitedRewards = null;
        Save();
        return true;
    }

    public void SetSegment(int segment)
    {
        LiveopsSegmentChanged(Config, Progress.Segment);
        Progress.Segment = segment;
        Save();
    }

    /// <summary>
    /// Selects the sequence of levels for the player, once for each event. A player who has already played the event
    /// keeps his sequence.
    /// </summary>
    private void TrySelectSegment()
    {
        if (IsCustomValue(LiveOpsEventProgress.SegmentChosen))
            return;
        if (
            SegmentId == 0
            && !IsCustomValue(LiveOpsEventProgress.HasDoneLevels)
            && !IsCustomValue(LiveOpsEventProgress.GeScreen)
        )
            Progress.Segment = Math.Max(_initializationData.Controller.GetContentSegment(), 0);
        Progress.SetCustomValue(LiveOpsEventProgress.SegmentChosen, null);
        _initializationData.ProgressCollection.SetProgress(Id, Progress);
    }

    private (bool Ok, LiveOpsSequence? Sequence, string? Error) ValidateSequence()
    {
        TrySelectSegment();
        var (ok, sequence, error, segment) = Implementation.TryValidateLevelPack(SegmentId);
        if (!ok)
            return (false, null, error);
        if (segment != SegmentId)
            SetSegment(segment);
        return (IsClientValidate(out error), sequence, error);
    }

    /// <summary>
    /// Returns whether the game can play the levels. Once a version of the level pack was accepted, that version is not
    /// checked again.
    /// </summary>
    private bool IsClientValidate(out string? error)
    {
        var key = Config.LevelPack!.Id.ToString(CultureInfo.InvariantCulture) + Config.LevelPack.UpdatedAt;
        if (Progress.GetNonSyncableCustomValue(key, out error) && string.IsNullOrEmpty(error))
            return true;
        if (_initializationData.Controller.ValidateLevelPack(ref error))
            error = null;
        Progress.SetNonSyncableCustomValue(key, error);
        Save();
        return string.IsNullOrEmpty(error);
    }

    private void OnValidatedBanner(
        LiveOpsBannerData data,
        LiveOpsBannerVcBase view,
        Ui.LocalizationTextFiles localization
    )
    {
        BannerData = data;
        BannerVc = view;
        LocalizationFilesBanner = localization;
        _initializationData.Controller.InitializeEventBannerData(this);
        TryStartAndShowEvent();
    }

    private void OnValidatedResources(
        LiveOpsBundleData data,
        LiveOpsBannerData? bannerData,
        LiveOpsBannerVcBase? bannerView
    )
    {
        BundleData = data;
        if (IsInternalBanner)
        {
            BannerData = bannerData;
            BannerVc = bannerView;
        }
        _initializationData.Controller.InitializeEventResourcesData(this);
        TryStartAndShowEvent();
    }

    private void OnValidatedLocalization(Ui.LocalizationTextFiles localization)
    {
        LocalizationFiles = localization;
        _initializationData.Controller.InitializeEventLocalizationData(this);
        TryStartAndShowEvent();
    }

    /// <summary>Notifies listeners that wait for a pack, because it cannot be used.</summary>
    private void OnPackRejected()
    {
        if (CanShowBanner)
            _initializationData.CanShowBanner(this);
    }

    private void OnValidatedLevels(LiveOpsSequence sequence)
    {
        Implementation.Initialize(sequence);
        if (CheckWinCondition())
            UpdateState(allowFinish: false); // a newer pack may contain only levels that are already won
        TryStartAndShowEvent();
    }
}
