using System.Reflection;
using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>Names the tags under which a class writes log messages.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ELogAttribute(string tag, params string[] additionalTags) : Attribute
{
    public string[] Tags { get; } = [tag, .. additionalTags];
}

/// <summary>Marks an enumeration whose names are log tags.</summary>
[AttributeUsage(AttributeTargets.Enum)]
public sealed class ELogsEnumAttribute : Attribute;

/// <summary>
/// Stores which log tags a developer wants to see. The game itself writes no tagged messages, so <see cref="IsLog"/>
/// always returns false.
/// </summary>
public sealed class ELog
{
    private readonly Dictionary<string, bool> _logs = [];

    public static bool IsLog(string tag) => false;

    public static ELog GetCurrent() => World.Current.Shared<ELog>();

    public static void SetLog(string tag, bool isEnable) => GetCurrent()._logs[tag] = isEnable;

    public bool IsLogEnabled(string tag) => _logs.GetValueOrDefault(tag);

    /// <summary>Fills the list with all tags that the loaded assemblies define.</summary>
    public static void UpdateLogTags(List<string> tags)
    {
        tags.Clear();
        var engine = typeof(World).Assembly.GetName().Name!;
        var types = AppDomain
            .CurrentDomain.GetAssemblies()
            .Where(assembly => !assembly.FullName!.StartsWith(engine, StringComparison.Ordinal))
            .SelectMany(LoadableTypes);
        tags.AddRange(types.SelectMany(TagsOf).Distinct().Order(StringComparer.Ordinal));
    }

    private static string[] TagsOf(Type type) =>
        type.GetCustomAttribute<ELogAttribute>(inherit: false) is { } marked ? marked.Tags
        : type.IsEnum && type.IsDefined(typeof(ELogsEnumAttribute)) ? type.GetEnumNames()
        : [];

    /// <summary>Returns the types that can be loaded. Some assemblies refer to others that are missing.</summary>
    private static IEnumerable<Type> LoadableTypes(Assembly assembly)
    {
        try
        {
            return assembly.GetTypes();
        }
        catch (ReflectionTypeLoadException partly)
        {
            return partly.Types.OfType<Type>();
        }
    }
}
