using KivoChess.Engine;

namespace KivoChess.GameServices;

/// <summary>
/// Disposes all its objects when the player leaves the menu or the game, even if one of them throws an exception.
/// </summary>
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
            try
            {
                disposable.Dispose();
            }
            catch (Exception problem)
            {
                World.Current.Log.Error(problem, disposable);
            }
        }
    }
}
