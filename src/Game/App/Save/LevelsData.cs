using System.Diagnostics.CodeAnalysis;
using KivoChess.Core;

namespace KivoChess.Game;

/// <summary>The balance of the levels game: one entry for each level.</summary>
[KivoSerializerContainer(9, classId: 10, containerVersion: 1)]
public sealed class LevelsData
{
    /// <summary>-1 for the balance that ships with the game.</summary>
    [KivoSerializerField(1)] public int Version { get; set; }
    [KivoSerializerField(2), AllowNull] public List<LevelData> LevelsConfiguration { get; set => field = value ?? []; } = [];
}

[KivoSerializerContainer(10, classId: 11, containerVersion: 1)]
public sealed class LevelData
{
    /// <summary>The level of the computer opponent.</summary>
    [KivoSerializerField(1)] public byte BotDifficulty { get; set; }
}
