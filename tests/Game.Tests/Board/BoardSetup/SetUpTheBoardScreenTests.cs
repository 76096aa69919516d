/*
 * Plays through the settings page for the board's visual aids with a SettingsPlayer. One test
 * checks that marks and the directions drawn for them are switched together, what is reported
 * about it, and that the state survives a restart. The other switches the aids on one by one and
 * compares pictures of the preview.
 */
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

public sealed class SetUpTheBoardScreenTests
{
    /// <summary>
    /// Looked up anew at each use, so after a restart it comes from the services of the new run.
    /// </summary>
    private static HintVisualState State => MatchPlayer.Service<HintVisualDataProvider>().HintVisualState;

    /// <summary>Touches a switch while the one that depends on it may still be moving.</summary>
    [Theory]
    [InlineData(
        "Threats/CurrentThreats",
        "Threats/CurrentThreatDirections",
        "show_current_threats_",
        "show_current_threat_directions_"
    )]
    [InlineData(
        "Danger/MovesUnderThreat",
        "Danger/ThreatDirections",
        "show_moves_under_threat_",
        "show_threat_directions_"
    )]
    public void Directions_are_never_switched_on_without_their_marks(
        string marks,
        string directions,
        string marksTold,
        string directionsTold
    )
    {
        using var run = SettingsPlayer.Start();
        var settings = new SettingsPlayer(run);
        settings.OpenFromMenu();
        settings.OpenAids();
        settings.Touch(directions);
        // Follows without a pause. The marks were on from the start, so this touch switches them
        // off and takes the directions with them, which gives the three reports expected below.
        settings.Touch(marks);
        Assert.False(settings.IsOn(marks) || settings.IsOn(directions));
        Assert.Equal($"{directionsTold}on, {marksTold}off, {directionsTold}off", settings.Told("g_screen_action"));
        run.Seconds(0.3);
        // With both off, touching the directions also switches the marks on. The reports expected
        // next hold only what was told since the last question.
        settings.Touch(directions);
        Assert.True(settings.IsOn(marks) && settings.IsOn(directions));
        Assert.Equal($"{directionsTold}on, {marksTold}on", settings.Told("g_screen_action"));
        run.Seconds(0.3);
        // The dependence goes one way: directions can be switched off while their marks stay on.
        settings.Touch(directions);
        Assert.True(settings.IsOn(marks) && !settings.IsOn(directions));

        // Kept in a local variable, because State is read again from the restarted game for the
        // comparison.
        var state = State;
        run.Restart();
        run.Until(() => run.Scene == "Menu");
        Assert.Equal(state, State);
    }

    [Fact]
    public void Every_aid_changes_the_preview_at_once()
    {
        string[] aids =
        [
            "Moves/PossibleMoves",
            "Moves/CurrentAttacks",
            "Moves/MovesWithAttackCapability",
            "Moves/AttackCapabilityDirections",
            "Moves/AttackCapabilityTargets",
            "Threats/CurrentThreats",
            "Threats/CurrentThreatDirections",
            "Threats/CurrentThreateningPieces",
            "Danger/MovesUnderThreat",
            "Danger/ThreatDirections",
            "Danger/ThreateningPieces",
            "Last/LastMove",
        ];
        using var run = SettingsPlayer.Start();
        var settings = new SettingsPlayer(run);
        settings.OpenFromMenu();
        settings.OpenAids();
        foreach (var aid in aids)
        {
            // Asked directly before each touch, because switching off marks may already have
            // switched off their directions. Touching those again would switch them on.
            if (settings.IsOn(aid))
                settings.Touch(aid);
            run.Seconds(0.3);
        }
        Assert.Equal(HintVisualState.None, State);
        // Holds the picture without aids first, so the first aid must differ from it as well.
        var seen = new HashSet<string> { Preview() };
        foreach (var aid in aids)
        {
            // Marks come before their directions in the list, so each touch adds one aid. In the
            // other order, directions would bring their marks along, and the next touch would
            // remove both.
            settings.Touch(aid);
            Assert.True(seen.Add(Preview()), $"{aid} changes nothing");
            run.Seconds(0.3);
        }
        // 4095 is 2^12 - 1, the twelve lowest bits, as many as there are aids in the list.
        Assert.Equal((HintVisualState)4095, State);

        string Preview()
        {
            using var picture = run.World.Renderer.TakePicture(
                run.Find<Box>("BoardSetup/Frame/Sheet/Safe/Preview"),
                343,
                196
            );
            // A hash is enough to tell whether two pictures are equal, and keeps the set small.
            return Convert.ToHexString(System.Security.Cryptography.SHA256.HashData(picture.ToPng()));
        }
    }
}
