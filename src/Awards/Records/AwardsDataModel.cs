using System.Diagnostics.CodeAnalysis;
using KivoChess.Formats;

namespace KivoChess.Awards;

/// <summary>All data about the player's awards that is saved on the device.</summary>
[KivoSerializerContainer(10, classId: 1, containerVersion: 1)]
public sealed class AwardsDataModel
{
    /// <summary>Release to which the data was migrated.</summary>
    [KivoSerializerField(1), AllowNull]
    public string VersionStr
    {
        get => field ??= "";
        set;
    }

    [KivoSerializerField(2)]
    public ActiveOptions Options { get; set; }

    [KivoSerializerField(3)]
    public bool IsChallengesMigrated { get; set; }

    [KivoSerializerField(4)]
    public bool IsEventsMigrated { get; set; }

    [KivoSerializerField(5)]
    public bool IsDataMigratedFromLegacy { get; set; }

    [KivoSerializerField(6)]
    public bool IsDataMigratedToAwardsApi { get; set; }

    /// <summary>Number of new awards that was last reported to the menu.</summary>
    [KivoSerializerField(7)]
    public int TotalUnwatched { get; set; }

    [KivoSerializerField(8), AllowNull]
    public List<AwardChallengeModel> ChallengeModels
    {
        get => field ??= [];
        set;
    }

    [KivoSerializerField(9), AllowNull]
    public List<AwardEventModel> EventModels
    {
        get => field ??= [];
        set;
    }

    /// <summary>The cups first, then the prizes.</summary>
    internal IEnumerable<AbstractAwardModel> Awards => ChallengeModels.Concat<AbstractAwardModel>(EventModels);
}

/// <summary>The won awards with their times, for synchronization between devices.</summary>
[KivoSerializerContainer(11, classId: 2, containerVersion: 1)]
public sealed class AwardsSyncData
{
    [KivoSerializerField(1), AllowNull]
    public Dictionary<uint, ulong> ChallengeAwardsDict
    {
        get => field ??= [];
        set;
    }

    [KivoSerializerField(2), AllowNull]
    public Dictionary<uint, ulong> EventAwardsDict
    {
        get => field ??= [];
        set;
    }
}
