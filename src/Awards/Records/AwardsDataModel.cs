using System.Diagnostics.CodeAnalysis;
using KivoChess.Formats;

namespace KivoChess.Awards;

/// <summary>Everything that the device knows about the player's awards.</summary>
[KivoSerializerContainer(10, classId: 1, containerVersion: 1)]
public sealed class AwardsDataModel
{
    /// <summary>The release to which the data has been brought up.</summary>
    [KivoSerializerField(1), AllowNull] public string VersionStr { get => field ??= ""; set; }
    [KivoSerializerField(2)] public ActiveOptions Options { get; set; }
    [KivoSerializerField(3)] public bool IsChallengesMigrated { get; set; }
    [KivoSerializerField(4)] public bool IsEventsMigrated { get; set; }
    [KivoSerializerField(5)] public bool IsDataMigratedFromLegacy { get; set; }
    [KivoSerializerField(6)] public bool IsDataMigratedToAwardsApi { get; set; }

    /// <summary>How many new awards the menu was last told of.</summary>
    [KivoSerializerField(7)] public int TotalUnwatched { get; set; }
    [KivoSerializerField(8), AllowNull] public List<AwardChallengeModel> ChallengeModels { get => field ??= []; set; }
    [KivoSerializerField(9), AllowNull] public List<AwardEventModel> EventModels { get => field ??= []; set; }

    /// <summary>The cups, then the prizes.</summary>
    internal IEnumerable<AbstractAwardModel> Awards => ChallengeModels.Concat<AbstractAwardModel>(EventModels);
}

/// <summary>The awards that were won, with their times, for somebody outside who keeps several devices in step.</summary>
[KivoSerializerContainer(11, classId: 2, containerVersion: 1)]
public sealed class AwardsSyncData
{
    [KivoSerializerField(1), AllowNull] public Dictionary<uint, ulong> ChallengeAwardsDict { get => field ??= []; set; }
    [KivoSerializerField(2), AllowNull] public Dictionary<uint, ulong> EventAwardsDict { get => field ??= []; set; }
}
