namespace KivoChess.Ui;

/// <summary>Chooses the next clip of a playlist, in an endless loop.</summary>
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

/// <summary>Plays every clip once in random order, then shuffles them again.</summary>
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
        if (_currentQueue.Count == 0)
            ResetQueue();
        return _currentQueue.Dequeue();
    }

    public void ResetQueue()
    {
        _models.Shuffle();
        _currentQueue.Clear();
        foreach (var model in _models)
            _currentQueue.Enqueue(model);
    }
}
