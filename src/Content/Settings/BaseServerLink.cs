namespace KivoChess.Content;

/// <summary>Where a module's web service is and how patient its clients are. Each module that talks to one derives its own.</summary>
public abstract class BaseServerLink
{
    public abstract string ModuleName { get; }

    /// <summary>The base address. Callers append their paths as they are.</summary>
    public abstract string GetLink();

    /// <summary>In whole seconds; 0 sets no limit.</summary>
    public abstract int GetTimeout();

    /// <summary>The waits between one try and the next, in seconds.</summary>
    public abstract List<int>? GetRequestDelays();
}
