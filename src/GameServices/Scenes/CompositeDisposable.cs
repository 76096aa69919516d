using KivoChess.Engine;

namespace KivoChess.GameServices;

/// <summary>What has to be given back when the menu or the game is left. One that fails does not keep the others from it.</summary>
public sealed class CompositeDisposable : IDisposable
{
    private readonly List<IDisposable> _disposables = [];

    public void Add(IDisposable disposable) => _disposables.Add(disposable);

    public void Dispose()
    {
        IDisposable[] leaving = [.. _disposables];
        _disposables.Clear();
        foreach (var disposable in leaving)
        {
            try { disposable.Dispose(); }
            catch (Exception problem) { World.Current.Log.Error(problem, disposable); }
        }
    }
}
