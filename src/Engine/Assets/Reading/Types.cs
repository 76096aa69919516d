using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace KivoChess.Engine;

/// <summary>
/// Finds the game's types by the simple names that templates use. The names are read from the metadata of the
/// assemblies, which is much faster than loading all types.
/// </summary>
internal static class Types
{
    private sealed record Entry(string Assembly, int Token, Entry? Next);

    private static readonly Dictionary<string, Entry> _names = ReadNames();
    private static readonly ConcurrentDictionary<(string, Type), Type> _found = [];

    /// <summary>
    /// Returns the only type with this name that is derived from <paramref name="baseType"/>. Throws if there is none,
    /// or more than one.
    /// </summary>
    public static Type Find(string name, Type baseType)
    {
        if (_found.TryGetValue((name, baseType), out var known))
            return known;
        Type? found = null;
        for (var entry = _names.GetValueOrDefault(name); entry is not null; entry = entry.Next)
        {
            var type = Assembly.Load(entry.Assembly).ManifestModule.ResolveType(entry.Token);
            if (!baseType.IsAssignableFrom(type))
                continue;
            if (found is not null)
                throw new FormatException($"both {found.FullName} and {type.FullName} are called {name}");
            found = type;
        }
        return _found[(name, baseType)] = found
            ?? throw new FormatException(
                $"there is no {(baseType == typeof(object) ? "type" : baseType.Name)} called {name}"
            );
    }

    /// <summary>
    /// Reads the metadata from the loaded assemblies, because a game published as a single file has no assembly files
    /// beside it.
    /// </summary>
    private static unsafe Dictionary<string, Entry> ReadNames()
    {
        Dictionary<string, Entry> names = [];
        HashSet<string> seen = [];
        var own = typeof(Types).Assembly.GetName().Name!;
        var family = own[..own.IndexOf('.')];
        foreach (var assembly in AppDomain.CurrentDomain.GetAssemblies())
            Add(assembly.GetName().Name!);
        return names;

        void Add(string name)
        {
            if (
                !name.StartsWith(family, StringComparison.Ordinal)
                || !seen.Add(name)
                || !Assembly.Load(name).TryGetRawMetadata(out var start, out var length)
            )
                return;
            var metadata = new MetadataReader(start, length);
            foreach (var handle in metadata.TypeDefinitions)
            {
                var type = metadata.GetTypeDefinition(handle);
                if ((type.Attributes & TypeAttributes.Interface) != 0 || type.GetGenericParameters().Count > 0)
                    continue;
                var typeName = metadata.GetString(type.Name);
                if (char.IsAsciiLetterUpper(typeName[0]))
                    names[typeName] = new(name, MetadataTokens.GetToken(handle), names.GetValueOrDefault(typeName));
            }
            foreach (var used in metadata.AssemblyReferences)
                Add(metadata.GetString(metadata.GetAssemblyReference(used).Name));
        }
    }
}
