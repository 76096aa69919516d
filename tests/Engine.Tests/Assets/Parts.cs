/*
 * Provides the components, data classes and in-memory files that the asset tests load. Members
 * marked Authored can be set from a template and are carried into copies, while Service and the
 * listeners of Burnt stay behind. PackSafe marks types that a downloaded bundle may name. Draft
 * serves its files directly or turns them into a zip for tests that open bundles.
 */
using System.IO.Compression;
using System.Numerics;
using System.Text;

namespace KivoChess.Engine.Tests.Assets;

public interface ILight;

/// <summary>Component with a field of each kind that a template can set.</summary>
[PackSafe]
public sealed class Lamp : Component, ILight
{
    /// <summary>
    /// Templates write this as watts, without the underscore.
    /// </summary>
    [Authored]
    private float _watts = 40;

    [Authored]
    public string Text { get; set; } = "";

    [Authored]
    public Color Color { get; set; } = Color.White;

    [Authored]
    public int? Order { get; set; }

    [Authored]
    public DayOfWeek Day { get; set; }

    [Authored]
    public ConsoleModifiers Keys { get; set; }

    [Authored]
    public Vector2 Size { get; set; }

    [Authored]
    public Ease Dimming { get; set; } = Eases.Linear;

    [Authored]
    public Lamp? Partner { get; set; }

    [Authored]
    public Node? Place { get; set; }

    [Authored]
    public ILight? Light { get; set; }

    [Authored]
    public List<Lamp> Row { get; set; } = [];

    [Authored]
    public int[] Numbers { get; set; } = [];

    [Authored]
    public Wire[] Wires { get; set; } = [];

    [Authored]
    public Plan? Plan { get; set; }

    [Authored]
    public Asset<Lamp> Spare { get; set; }
    public string? Service { get; set; }
    public event Action? Burnt;
    public float Watts => _watts;
    /// <summary>
    /// Tells a live copy from a loaded template, and from a copy below an inactive node, where
    /// OnCreated has not run.
    /// </summary>
    public bool Woken { get; private set; }
    public bool IsHeard => Burnt is not null;

    protected override void OnCreated() => Woken = true;
}

/// <summary>Struct in a component. A copy of the component gets its own struct.</summary>
public struct Wire
{
    [Authored]
    public string Colour;

    [Authored]
    public Node? End { get; set; }
}

/// <summary>Class in a component. Copies of the component share its objects.</summary>
[PackSafe]
public class Plan
{
    [Authored]
    public int Rooms = 3;

    [Authored]
    public List<Plan> Parts = [];

    [Authored]
    public Plan? Next;

    [Authored]
    public Lamp? Model;
}

/// <summary>
/// PackSafe on Plan does not extend to this subclass, so a downloaded bundle may not name it.
/// </summary>
public sealed class SecretPlan : Plan;

public sealed class Detonator : Component;

/// <summary>Asset files in memory, used instead of the game's folder.</summary>
internal sealed class Draft(params (string Name, string Text)[] files) : IAssetFiles
{
    private readonly Dictionary<string, byte[]> _files = files.ToDictionary(
        file => file.Name,
        file => Encoding.UTF8.GetBytes(file.Text)
    );
    public IReadOnlyCollection<string> Names => _files.Keys;
    public int Reads { get; private set; }

    /// <summary>Source of the files that this draft does not contain.</summary>
    public IAssetFiles? Others { get; init; }

    public bool Has(string name) => _files.ContainsKey(name) || Others?.Has(name) == true;

    public byte[] Read(string name)
    {
        Reads++;
        // Others must be set if the draft lacks the file, so Has must be true for the name.
        return _files.TryGetValue(name, out var file) ? file : Others!.Read(name);
    }

    /// <summary>
    /// Changes this draft itself. An existing file of that name is replaced.
    /// </summary>
    public Draft With(string name, byte[] file)
    {
        _files[name] = file;
        return this;
    }

    /// <summary>
    /// Contains only the draft's own files, not those of Others.
    /// </summary>
    public byte[] Zipped()
    {
        var content = new MemoryStream();
        using (var zip = new ZipArchive(content, ZipArchiveMode.Create))
            foreach (var (name, bytes) in _files)
                using (var stream = zip.CreateEntry(name).Open())
                    stream.Write(bytes);
        // Must follow the using block, because ZipArchive writes its directory when it is
        // disposed. ToArray still works on the closed stream.
        return content.ToArray();
    }
}
