using KivoChess.Core;

namespace KivoChess.Native;

public delegate void KivoAbGroupUpdatedDelegate(string test, string group);
public delegate void KivoAbActualGroupsDelegate(string[] groups);

/// <summary>Tells which variant of something the player gets to see.</summary>
public interface IKivoAbProvider
{
    /// <summary>Null for an unknown test.</summary>
    string? GetGroup(string testName);

    /// <summary>The test is called like the enumeration, its groups like the values; anything else gives the first value.</summary>
    T GetGroup<T>() where T : struct, Enum;
}

public interface IKivoAbController : IKivoAbProvider, IEInitialize
{
    /// <summary>The groups of all tests, without empty ones.</summary>
    string[] ActualGroups { get; }
    IReadOnlyDictionary<string, string> TestsAndGroups { get; }

    event KivoAbGroupUpdatedDelegate? GroupUpdated;
    event KivoAbActualGroupsDelegate? ActualGroupsUpdated;

    bool TryGetGroup<T>(out T value) where T : struct, Enum;
    bool TryGetGroup(string testName, out string? group);
}
