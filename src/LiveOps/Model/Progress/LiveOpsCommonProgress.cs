using System.Diagnostics.CodeAnalysis;

namespace KivoChess.LiveOps;

/// <summary>
/// State of an event for one player. When two copies of his data are merged, the higher value wins, but Won always
/// comes first.
/// </summary>
public enum LiveOpsEventState
{
    Idle = 0,
    Started = 20,
    Lost = 30,
    Won = 40,
    Missed = 50,
}

/// <summary>Saved progress of all events together. Dates are local, with the digits yyyyMMddHHmmss.</summary>
public sealed class LiveOpsCommonProgress
{
    public long InstallDateLong;

    /// <summary>Date when this version of the module was first started.</summary>
    public long UpdateModuleDateLong;

    public string? AppVersion;
    public string? ModuleVersion;
    public string? InstallModuleVersion;

    /// <summary>Id of the current event, or -1.</summary>
    public int CurrentEventId = -1;

    [AllowNull]
    public List<LiveOpsFinishedEvent> FinishedEvents
    {
        get => field ??= [];
        set;
    }

    /// <summary>Kinds of events whose tutorial the player has seen.</summary>
    [AllowNull]
    public List<LiveOpsEventType> FinishedTutorials
    {
        get => field ??= [];
        set;
    }

    /// <summary>
    /// Whether the player has known the game for some time. He is then offered an event even if little of its time is
    /// left.
    /// </summary>
    public bool IsOldUser;

    public LiveOpsEventState StartEventState;

    public LiveOpsCommonProgress() { }

    public LiveOpsCommonProgress(string appVersion, string moduleVersion, DateTime installDate)
    {
        AppVersion = appVersion;
        ModuleVersion = InstallModuleVersion = moduleVersion;
        InstallDateLong = UpdateModuleDateLong = LiveOpsTimeManager.ToLiveOpsLong(installDate);
    }

    public bool IsEventFinished(int id, [NotNullWhen(true)] out LiveOpsFinishedEvent? finishedEvent) =>
        (finishedEvent = FinishedEvents.Find(finished => finished.Id == id)) is not null;
}

public sealed class LiveOpsFinishedEvent
{
    public int Id;

    /// <summary>Planned end of the event.</summary>
    public long FinishedTimeLong;
    public LiveOpsEventState State;
}
