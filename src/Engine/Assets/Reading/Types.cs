using System.Collections.Concurrent;
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;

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

    /// <summary>The one type of this name that is a <paramref name="kind"/>. Throws if there is none, or more than one.</summary>
    public static Type Find(string name, Type kind)
    {
        if (_found.TryGetValue((name, kind), out var known)) return known;
        Type? found = null;
        for (var entry = _names.GetValueOrDefault(name); entry is not null; entry = entry.Next)
        {
            var type = Assembly.Load(entry.Assembly).ManifestModule.ResolveType(entry.Token);
            if (!kind.IsAssignableFrom(type)) continue;
            if (found is not null) throw new FormatException($"both {found.FullName} and {type.FullName} are called {name}");
            found = type;
        }
        return _found[(name, kind)] = found ?? throw new FormatException($"there is no {(kind == typeof(object) ? "type" : kind.Name)} called {name}");
    }

    private static Dictionary<string, Entry> ReadNames()
    {
        Dictionary<string, Entry> names = [];
        var own = typeof(Types).Assembly.GetName().Name!;
        var family = own[..(own.IndexOf('.') + 1)];
        foreach (var path in ((string?)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES") ?? "").Split(Path.PathSeparator))
        {
            var assembly = Path.GetFileNameWithoutExtension(path);
            if (!assembly.StartsWith(family, StringComparison.Ordinal)) continue;
            using var file = new PEReader(File.OpenRead(path), PEStreamOptions.PrefetchMetadata);
            Add(file.GetMetadataReader(), assembly);
        }
        if (names.Count == 0) AddUsed(Assembly.GetEntryAssembly()!, []);
        return names;

        // A program that was published as a single file has no others, and the runtime names none.
        unsafe void AddUsed(Assembly user, HashSet<string> seen)
        {
            foreach (var name in user.GetReferencedAssemblies())
            {
                if (!name.Name!.StartsWith(family, StringComparison.Ordinal) || !seen.Add(name.Name)) continue;
                var assembly = Assembly.Load(name);
                if (assembly.TryGetRawMetadata(out var metadata, out var length)) Add(new(metadata, length), name.Name);
                AddUsed(assembly, seen);
            }
        }

        void Add(MetadataReader metadata, string assembly)
        {
            foreach (var handle in metadata.TypeDefinitions)
            {
                var type = metadata.GetTypeDefinition(handle);
                if ((type.Attributes & TypeAttributes.Interface) != 0 || type.GetGenericParameters().Count > 0) continue;
                var name = metadata.GetString(type.Name);
                if (char.IsAsciiLetterUpper(name[0])) names[name] = new(assembly, MetadataTokens.GetToken(handle), names.GetValueOrDefault(name));
            }
        }
    }
}
