/*
 * Exports the player's progress for synchronization, merges another copy into it and imports
 * progress from an older version. Common progress goes first in each direction, because it decides
 * which event is concerned and whether to go on. A merge then takes one of three paths: through
 * the current event, through a selectable one, or directly into the stored data. Level progress is
 * either of the postcard or of the map type, and postcards are tried first.
 */
using System.Globalization;
using KivoChess.Core;

namespace KivoChess.LiveOps;

/// <summary>This part synchronizes the player's progress with another copy of his data.</summary>
public sealed partial class LiveOpsController
{
    public void GetSyncData(IDataProvider syncDataProvider, ILiveOpsProgressCollection syncCollection)
    {
        CommonProgress.SetProgressForSync(syncDataProvider);
        var id = CommonProgress.CurrentEventId;
        // Without a current event or its progress, only the common progress is exported.
        if (id == -1 || GetProgress(id) is not { } progress)
            return;
        // Written in the invariant culture, so that the text does not depend on the device's
        // language.
        progress.EventId = id.ToString(CultureInfo.InvariantCulture);
        syncCollection.SetProgress(id, progress);
        if (Data.ProgressCollection.GetProgress<LiveOpsPostcardLevelsProgress>(id) is { } postcards)
            syncCollection.SetProgress(id, postcards);
        else if (Data.ProgressCollection.GetProgress<MapProgress>(id) is { } map)
            syncCollection.SetProgress(id, map);
    }

    public void MergeSyncData(IDataProvider syncDataProvider, ILiveOpsProgressCollection syncCollection)
    {
        // Merges the common progress and learns from it which event to merge next. If it returns
        // false, no event is touched.
        if (!CommonProgress.MergeProgressFromSync(syncDataProvider, CurrentEventId, out var id, out var isCurrentOver))
            return;
        // Clears only the saved id. The loaded event is not unloaded here and can still be merged
        // below.
        if (isCurrentOver)
            CommonProgress.CurrentEventId = -1;
        if (id <= 0 || syncCollection.GetProgress<LiveOpsEventProgress>(id) is not { } other)
            return;

        var withBegunLevels = _settings.SyncLevelsInProgress;
        // A loaded event merges the data itself, so that its state in memory takes part. Stored
        // data is changed directly only for events that are not loaded.
        if (CurrentEvent is { } current && current.Id == id)
        {
            if (current.IsNeedToMerge(other))
                current.Merge(syncCollection, other, withBegunLevels);
            return;
        }
        if (EventsPrepare.GetSelectableById(id) is { } selectable)
        {
            selectable.Merge(syncCollection, other, withBegunLevels);
            return;
        }
        if (GetProgress(id) is { } progress)
        {
            // Leaves the level progress alone as well, unlike a Merge that returns false below,
            // after which the levels are still synchronized.
            if (!progress.IsNeedToMerge(other))
                return;
            if (progress.Merge(other))
                SetEventProgress(id, progress);
        }
        else
            SetEventProgress(id, other);
        // Maps are tried only if the other copy has no postcard progress for this event.
        if (
            !SyncStageBasedProgress<LiveOpsPostcardLevelsProgress>(
                syncCollection,
                Data.ProgressCollection,
                id,
                withBegunLevels
            )
        )
            SyncStageBasedProgress<MapProgress>(syncCollection, Data.ProgressCollection, id, withBegunLevels);
    }

    /// <returns>Whether the other copy has progress of this type.</returns>
    public static bool SyncStageBasedProgress<T>(
        ILiveOpsProgressCollection syncCollection,
        ILiveOpsProgressCollection mainCollection,
        int eventId,
        bool syncLevelsInProgress
    )
        where T : LiveOpsStageBasedProgress
    {
        if (syncCollection.GetProgress<T>(eventId) is not { } other)
            return false;
        // Done before both paths below, so that unfinished levels are neither copied nor merged.
        if (!syncLevelsInProgress)
            other.ResetProgressForIncompleteLevels();
        // Without own progress the other copy is taken over whole. Otherwise the merged result is
        // stored only if Merge returns true.
        if (mainCollection.GetProgress<T>(eventId) is not { } own)
            mainCollection.SetProgress(eventId, other);
        else if (own.Merge(other))
            mainCollection.SetProgress(eventId, own);
        // True even if nothing was stored, because the caller only needs to know that this type
        // was found.
        return true;
    }

    /// <summary>Imports the progress from an older version of the game, if there is none yet.</summary>
    public static void MigrateToKivoLiveOps(
        IDataProvider dataProvider,
        ILiveOpsProgressCollection progressCollection,
        LiveOpsCommonProgress previousProgress,
        LiveOpsEventProgress? currentEventProgress,
        LiveOpsPostcardLevelsProgress? currentPostcardProgress,
        MapProgress? currentMapProgress
    )
    {
        // The common progress decides: if it is not imported, the event's progress must not be
        // either.
        if (!LiveOpsSubControllerCommonProgress.MigrateToKivoLiveOps(dataProvider, previousProgress))
            return;
        // The three kinds of progress are stored under this one id, and those that are null are
        // left out.
        var id = previousProgress.CurrentEventId;
        if (currentEventProgress is not null)
            progressCollection.SetProgress(id, currentEventProgress);
        if (currentPostcardProgress is not null)
            progressCollection.SetProgress(id, currentPostcardProgress);
        if (currentMapProgress is not null)
            progressCollection.SetProgress(id, currentMapProgress);
    }
}
