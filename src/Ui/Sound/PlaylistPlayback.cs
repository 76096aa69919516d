namespace KivoChess.Ui;

/// <summary>Says what a playlist plays next. It never ends.</summary>
public interface IPlaylistPlayback
{
    AudioClipModel Next();
}

public sealed class DefaultPlaylistPlayback(AudioClipModel[] models) : IPlaylistPlayback
{
    private int _currentIndex;

    public AudioClipModel Next()
    {
        var model = models[_currentIndex];
        _currentIndex = (_currentIndex + 1) % models.Length;
        return model;
    }
}

/// <summary>Every clip once, then all of them in another order.</summary>
public sealed class ShufflePlaylistPlayback : IPlaylistPlayback
{
    private readonly AudioClipModel[] _models;
    private readonly Queue<AudioClipModel> _currentQueue = new();

    public ShufflePlaylistPlayback(AudioClipModel[] models)
    {
        _models = [.. models];
        ResetQueue();
    }

    public AudioClipModel Next()
    {
        if (_currentQueue.Count == 0) ResetQueue();
        return _currentQueue.Dequeue();
    }

    public void ResetQueue()
    {
        _models.Shuffle();
        _currentQueue.Clear();
        foreach (var model in _models) _currentQueue.Enqueue(model);
    }
}
