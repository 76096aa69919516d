using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace KivoChess.Engine;

/// <summary>
/// Finds the game's types by the simple names that templates use. The names come out of the assemblies' metadata,
/// which is far cheaper than loading every type; a type is loaded when someone names it.
/// </summary>
internal static class Types
{
    private sealed record Entry(string Assembly, int Token, Entry? Next);

    private static readonly Dictionary<string, Entry> _names = ReadNames();
    private static readonly ConcurrentDictionary<(string, Type), Type> _found = [];

    /// <summary>The one type of this name that is a <paramref name="baseType"/>. Throws if there is none, or more than one.</summary>
    public static Type Find(string name, Type baseType)
    {
        if (_found.TryGetValue((name, baseType), out var known)) return known;
        Type? found = null;
        for (var entry = _names.GetValueOrDefault(name); entry is not null; entry = entry.Next)
        {
            var type = Assembly.Load(entry.Assembly).ManifestModule.ResolveType(entry.Token);
            if (!baseType.IsAssignableFrom(type)) continue;
            if (found is not null) throw new FormatException($"both {found.FullName} and {type.FullName} are called {name}");
            found = type;
        }
        return _found[(name, baseType)] = found ?? throw new FormatException($"there is no {(baseType == typeof(object) ? "type" : baseType.Name)} called {name}");
    }

    /// <summary>From the assemblies themselves, because a program that was published as a single file has no others beside it.</summary>
    private static unsafe Dictionary<string, Entry> ReadNames()
    {
        Dictionary<string, Entry> names = [];
        HashSet<string> seen = [];
        var own = typeof(Types).Assembly.GetName().Name!;
        var family = own[..own.IndexOf('.')];
        foreach (var assembly in AppDomain.CurrentDomain.GetAssemblies()) Add(assembly.GetName().Name!);
        return names;

        void Add(string name)
        {
            if (!name.StartsWith(family, StringComparison.Ordinal) || !seen.Add(name) || !Assembly.Load(name).TryGetRawMetadata(out var start, out var length)) return;
            var metadata = new MetadataReader(start, length);
            foreach (var handle in metadata.TypeDefinitions)
            {
                var type = metadata.GetTypeDefinition(handle);
                if ((type.Attributes & TypeAttributes.Interface) != 0 || type.GetGenericParameters().Count > 0) continue;
                var typeName = metadata.GetString(type.Name);
                if (char.IsAsciiLetterUpper(typeName[0])) names[typeName] = new(name, MetadataTokens.GetToken(handle), names.GetValueOrDefault(typeName));
            }
            foreach (var used in metadata.AssemblyReferences) Add(metadata.GetString(metadata.GetAssemblyReference(used).Name));
        }
    }
}
