using KivoChess.Formats;

namespace KivoChess.Match;

/// <summary>How the player wants to play.</summary>
[KivoSerializerContainer(7, classId: 8, containerVersion: 1)]
public sealed class GameOptionData
{
    /// <summary>Round wins that end a match.</summary>
    [KivoSerializerField(1)] public int ScoreToWin { get; set; }
}
