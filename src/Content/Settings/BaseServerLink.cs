namespace KivoChess.Content;

/// <summary>
/// Address, time limit and retry delays of a module's web service. Each module with a service has its own subclass.
/// </summary>
public abstract class BaseServerLink
{
    public abstract string ModuleName { get; }

    /// <summary>Returns the base address. Callers append their paths to it.</summary>
    public abstract string GetLink();

    /// <summary>Returns the time limit in whole seconds. 0 means no limit.</summary>
    public abstract int GetTimeout();

    /// <summary>Returns the delays between tries, in seconds.</summary>
    public abstract List<int>? GetRequestDelays();
}
