using KivoChess.Formats;

namespace KivoChess.Match;

/// <summary>Saved progress in the tutorial, which is the player's first game.</summary>
[KivoSerializerContainer(4, classId: 5, containerVersion: 1)]
public sealed class TutorialData
{
    [KivoSerializerField(1)]
    public byte TutorialStep { get; set; }

    [KivoSerializerField(2)]
    public bool TutorialCompleted { get; set; }
}
