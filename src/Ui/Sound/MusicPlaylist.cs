using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Clips that are played one after another, in an endless loop.</summary>
public sealed class MusicPlaylist
{
    [Authored]
    public string Id { get; set; } = "";

    [Authored]
    public bool ShuffleClips { get; set; }

    [Authored]
    public bool SavePositionBetweenReloads { get; set; }

    [Authored]
    public AudioClipModel[] AudioClipModels { get; set; } = [];
}
