using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>A sound with its name. Each time, one of its clips is chosen at random.</summary>
public sealed class SoundModel
{
    [Authored]
    public string Id { get; set; } = "";

    /// <summary>Maximum number of clips of this sound that play at the same time. 0 means no limit.</summary>
    [Authored]
    public float MaxCountSameTime { get; set; }

    [Authored]
    public AudioClipModel[] AudioClipModels { get; set; } = [];
}
