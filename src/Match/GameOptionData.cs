using KivoChess.Formats;

namespace KivoChess.Match;

/// <summary>The player's choices for new matches.</summary>
[KivoSerializerContainer(7, classId: 8, containerVersion: 1)]
public sealed class GameOptionData
{
    /// <summary>Number of rounds to win in a match.</summary>
    [KivoSerializerField(1)]
    public int ScoreToWin { get; set; }
}
