namespace KivoChess.LiveOps;

/// <summary>Saved progress of the events. Each event id can have one entry of each type.</summary>
public interface ILiveOpsProgressCollection
{
    T? GetProgress<T>(int id)
        where T : class;
    T? GetProgress<T>(string id)
        where T : class;
    void SetProgress<T>(int id, T progress)
        where T : class;
    void SetProgress<T>(string id, T progress)
        where T : class;
    IEnumerable<T> GetAll<T>()
        where T : class;

    /// <summary>Returns whether anything was deleted.</summary>
    bool DeleteProgress<T>(int id)
        where T : class;

    bool DeleteProgress<T>(string id)
        where T : class;

    bool DeleteAll<T>()
        where T : class;
}
