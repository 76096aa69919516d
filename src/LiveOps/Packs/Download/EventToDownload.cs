using KivoChess.Core;

namespace KivoChess.LiveOps;

/// <summary>A pack that has to be downloaded.</summary>
public sealed class PackageData
{
    public required LiveOpsResourceType ResourceType { get; init; }
    public required LiveOpsConfigResource RequiredResource { get; init; }

    /// <summary>
    /// Whether an older version of the pack is saved, which can be used until the download is complete.
    /// </summary>
    public required bool IsUpdate { get; init; }
    public long Size => RequiredResource.Size;
    public DateTime StartDownloadTime { get; set; }

    /// <summary>Number of failed downloads. A missing connection or a full disk does not count.</summary>
    public int Tries { get; set; }
    public PackId Id => new(ResourceType, RequiredResource.Id);
}

public enum DownloadState
{
    Progress = 1,
    Update = 2,
    Complete = 3,
}

/// <summary>An event with the packs that it still needs.</summary>
public sealed class EventToDownload
{
    public required int Id { get; init; }
    public required string? AnalyticsId { get; init; }
    public required List<PackageData> Packages { get; init; }
    public required List<LiveOpsResourceType> UpToDatePackages { get; init; }
    public required int TotalPackagesCount { get; init; }
    public DateTime StartDownloadTime { get; private set; }
    public bool IsStarted { get; private set; }

    /// <summary>Whether the event has failed too often and has to wait for the next session.</summary>
    public bool IsFailed { get; set; }

    /// <summary>Whether all packs were already saved in some version when the download began.</summary>
    public bool IsUpdate { get; private set; }

    public DownloadState State =>
        Packages.Count == 0 ? DownloadState.Complete
        : Packages.TrueForAll(package => package.IsUpdate) ? DownloadState.Update
        : DownloadState.Progress;

    public void Start()
    {
        if (IsStarted)
            return;
        IsStarted = true;
        IsUpdate = State == DownloadState.Update;
        StartDownloadTime = LiveOpsTimeManager.Now;
    }
}

/// <summary>Data about mirrors, which is saved as JSON.</summary>
public sealed class ResourceManagerData
{
    /// <summary>Version of the list of mirrors.</summary>
    public string? CdnHash;
    public string[]? Cdn;

    /// <summary>Index of the current mirror.</summary>
    public int CdnIndex;
}

/// <summary>Describes why a pack could not be downloaded.</summary>
public sealed class PackageFallbackData : IFallbackData
{
    public int Code => 10101;
    public required string Id { get; init; }
    public int Time1s { get; init; }
    public required ServerFallbackData InternalFallBackData { get; init; }

    public override string ToString() => new GeneralJsonProvider().ToJson(this);
}

public sealed class CdnException() : Exception("[liveops] no cdn url");
