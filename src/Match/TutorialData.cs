using KivoChess.Formats;

namespace KivoChess.Match;

/// <summary>How far the player got in the first game, which teaches how to play.</summary>
[KivoSerializerContainer(4, classId: 5, containerVersion: 1)]
public sealed class TutorialData
{
    [KivoSerializerField(1)] public byte TutorialStep { get; set; }
    [KivoSerializerField(2)] public bool TutorialCompleted { get; set; }
}
