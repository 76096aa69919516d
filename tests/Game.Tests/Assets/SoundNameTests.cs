/*
 * Starts the game with the features of a game service, collects the names of their sounds and
 * plays each one. The names come from constants, found by reflection, and from the values of the
 * daily challenge's enum.
 */
using System.Reflection;
using KivoChess.DailyChallenge;
using KivoChess.Desktop;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game.Tests;

/// <summary>Checks the names of the sounds, because an unknown name plays nothing and nobody would notice.</summary>
public sealed class SoundNameTests
{
    /// <summary>
    /// A failure shows the first name that did not play, because the assertion reports the item it
    /// found.
    /// </summary>
    [Fact]
    public void Every_sound_of_the_features_exists()
    {
        using var service = new GameService();
        using var run = TestRun.Start(
            world =>
            {
                new ChessApp { Features = service.For(world) }.Begin(world);
                MatchPlayer.SkipLesson();
            },
            options: GameService.Online
        );
        run.Tap("Consent/Safe/Page/Answers/No");
        run.Until(() => run.Scene == "Menu");
        // Constants() sees only assemblies that are already loaded, so it is called after the app
        // has started. It takes constant strings whose field name contains "Sound" and leaves out
        // the engine and the tests.
        string[] sounds = [.. Constants(), .. Enum.GetNames<DailyChallengeSoundType>().Select(name => $"dc_{name}")];
        // Guards against a search that finds too little, which would let the check below pass
        // without playing much.
        Assert.True(sounds.Length >= 8);
        Assert.DoesNotContain(sounds, sound =>
        {
            // The count is read directly after the start, with no frame in between, so a short
            // sound cannot have ended yet.
            PlaybackController.PlaySound(sound);
            return PlaybackController.GetPlayingSounds(sound) == 0;
        });
    }

    /// <summary>Returns the names of all sounds from the features' constants.</summary>
    private static IEnumerable<string> Constants() =>
        from assembly in AppDomain.CurrentDomain.GetAssemblies()
        where
            assembly.GetName().Name!.StartsWith("KivoChess.", StringComparison.Ordinal)
            && assembly != typeof(World).Assembly
            && !assembly.GetName().Name!.EndsWith(".Tests", StringComparison.Ordinal)
        from type in assembly.GetTypes()
        from field in type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
        where
            field is { IsLiteral: true }
            && field.FieldType == typeof(string)
            && field.Name.Contains("Sound", StringComparison.Ordinal)
        select (string)field.GetRawConstantValue()!;
}
