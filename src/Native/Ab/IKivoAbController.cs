using KivoChess.Core;

namespace KivoChess.Native;

public delegate void KivoAbGroupUpdatedDelegate(string test, string group);
public delegate void KivoAbActualGroupsDelegate(string[] groups);

/// <summary>Returns which variant of a feature the player gets in an A/B test.</summary>
public interface IKivoAbProvider
{
    /// <summary>Returns the player's group in a test, or null for an unknown test.</summary>
    string? GetGroup(string testName);

    /// <summary>
    /// Returns the group of the test that is named like the enum, or the default value if the enum has no such group.
    /// </summary>
    T GetGroup<T>()
        where T : struct, Enum;
}

public interface IKivoAbController : IKivoAbProvider, IEInitialize
{
    /// <summary>The player's groups in all tests, without empty ones.</summary>
    string[] ActualGroups { get; }
    IReadOnlyDictionary<string, string> TestsAndGroups { get; }

    event KivoAbGroupUpdatedDelegate? GroupUpdated;
    event KivoAbActualGroupsDelegate? ActualGroupsUpdated;

    bool TryGetGroup<T>(out T value)
        where T : struct, Enum;
    bool TryGetGroup(string testName, out string? group);
}
