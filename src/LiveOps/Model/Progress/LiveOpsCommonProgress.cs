using System.Diagnostics.CodeAnalysis;

namespace KivoChess.LiveOps;

/// <summary>An event on its way, for one player. Where two copies of the player's data meet, the later state counts, and a win above all.</summary>
public enum LiveOpsEventState { Idle = 0, Started = 20, Lost = 30, Won = 40, Missed = 50 }

/// <summary>What is kept of all events together. Dates are local, as the digits yyyyMMddHHmmss.</summary>
public sealed class LiveOpsCommonProgress
{
    public long InstallDateLong;

    /// <summary>When this module came in its present version.</summary>
    public long UpdateModuleDateLong;

    public string? AppVersion;
    public string? ModuleVersion;
    public string? InstallModuleVersion;

    /// <summary>-1 without one.</summary>
    public int CurrentEventId = -1;

    [AllowNull] public List<LiveOpsFinishedEvent> FinishedEvents { get => field ??= []; set; }

    /// <summary>The kinds of events that the player has been introduced to.</summary>
    [AllowNull] public List<LiveOpsEventType> FinishedTutorials { get => field ??= []; set; }

    /// <summary>Knows the game for some time, so that he needs less of it to be offered an event.</summary>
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

    /// <summary>When the event was to end.</summary>
    public long FinishedTimeLong;
    public LiveOpsEventState State;
}
