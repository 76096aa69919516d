using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>A sound as the game names it. Each time one of its clips is played.</summary>
public sealed class SoundModel
{
    [Authored] public string Id { get; set; } = "";

    /// <summary>0 sets no limit.</summary>
    [Authored] public float MaxCountSameTime { get; set; }
    [Authored] public AudioClipModel[] AudioClipModels { get; set; } = [];
}
