/*
 * Loads the shipped templates, data files, pictures and sounds in a bare world and fails if
 * anything is written to the log meanwhile. The test framework makes a new instance for each test,
 * so each has its own world and its own list of errors.
 */
using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

/// <summary>Checks all templates and data files, so that mistakes are found before a player sees them.</summary>
public sealed class ShippedAssetsTests : IDisposable
{
    private readonly World _world = new(new());
    private readonly List<string> _errors = [];

    /// <summary>
    /// A problem that is only logged throws nothing, so the lines are collected here for the tests
    /// to check at their end.
    /// </summary>
    public ShippedAssetsTests() => _world.Log.Written += line => _errors.Add(line.ToString());

    public void Dispose() => _world.Dispose();

    [Fact]
    public void Every_template_and_data_file_loads_with_all_its_references()
    {
        var shipped = _world.Assets.Shipped;
        var heads = shipped
            .Heads.Where(head => !head.Name.Contains("/PuzzleLevel/", StringComparison.Ordinal))
            .ToList(); // these files have their own format
        // Proves that the list was really filled. With an empty list the loop would load nothing
        // and the test would pass.
        Assert.Contains(heads, head => head.Name == "widgets/missing");
        // A head without a type, or with a component's type, is loaded as a node; others are
        // loaded as their own type.
        foreach (var head in heads)
            shipped.Load(
                head.For is null || typeof(Component).IsAssignableFrom(head.For) ? typeof(Node) : head.For,
                head.Name
            );
        Assert.Empty(_errors);
    }

    [Fact]
    public void Every_picture_and_sound_loads()
    {
        var pictures = _world.Assets.Shipped.All<Picture>().ToList();
        Assert.All(_world.Assets.Shipped.All<SoundClip>(), sound => Assert.True(sound.Seconds > 0));
        Assert.Empty(_errors);
        Assert.All(pictures, picture => Assert.True(picture.Size is { X: > 0, Y: > 0 }));
        Assert.Equal(new Vector2(64), _world.Assets.Load<Picture>("art/pieces/wK").Size);
    }
}
