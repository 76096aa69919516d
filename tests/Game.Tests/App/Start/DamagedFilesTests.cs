/*
 * Each test plays or prepares a game, damages its files inside the callback of Restart, and then
 * checks what the next start makes of them. DamageFile spoils a whole file in a chosen way,
 * DamageValues only the texts inside store.json. The first test damages everything and expects
 * copies of the damaged files, the second damages one file and expects the match, profile and
 * settings to survive, and the third removes the tutorial's progress. Where a test lists the files
 * or needs them complete, it first calls Finish, which waits for pending writes.
 */
namespace KivoChess.Game.Tests;

/// <summary>
/// Starts the game after a power cut, on a full disk, and with files that belong to another user. The game reports what
/// it cannot read, keeps a copy of it, and can be played. If the player's consent is lost, the game asks for it again.
/// </summary>
public sealed class DamagedFilesTests
{
    [Theory]
    [InlineData("empty")]
    [InlineData("cut off")]
    [InlineData("overwritten")]
    [InlineData("locked")]
    [InlineData("unreadable")]
    [InlineData("no folder")]
    [InlineData("every value")]
    public void The_game_starts_with_damaged_files_and_can_be_played(string what)
    {
        using var run = MatchPlayer.Start();
        var player = new MatchPlayer(run);
        player.StartFromMenu();
        player.Move();
        run.Until(() => player.MayMove);
        run.Back();
        run.Until(() => run.Scene == "Menu");
        run.World.Files.Finish();
        var data = run.World.Files.Data;
        // Listed before the restart, so that the loop below damages exactly the files that the
        // first session wrote.
        var files = Directory.GetFiles(data, "*", SearchOption.AllDirectories);

        List<FileStream> held = [];
        run.ExpectError("");
        run.Restart(() =>
        {
            if (what == "no folder")
            {
                Directory.Delete(data, recursive: true);
                // A plain file now has the folder's name, so the game cannot simply create the
                // folder again.
                File.WriteAllText(data, "in the way");
            }
            else if (what == "every value")
                DamageValues(Path.Combine(data, "store.json"));
            else
                foreach (var file in files)
                    DamageFile(file, what, held);
        });
        MatchPlayer.SkipLesson();
        // With "every value" the game does not ask for consent again, so there is no page to
        // answer.
        if (what != "every value")
            run.Tap("Consent/Safe/Page/Answers/No");
        // DamageValues leaves the saved match alone, so only in that case does the menu still
        // offer to continue. In the others the match is lost and a new one is started.
        player.StartFromMenu(what == "every value" ? "Sheet/Continue" : "NewGame");
        player.Move();
        run.Until(() => player.MayMove);
        // The locks last through the start and the first moves, and end before Finish waits for
        // the remaining writes.
        held.ForEach(file => file.Dispose());
        run.World.Files.Finish();
        // In the case "no folder" this path may still be a plain file, and listing it would throw.
        // Entries are listed instead of files because in the case "unreadable" the thing that was
        // set aside can be a folder.
        var kept = Directory.Exists(data)
            ? Directory.GetFileSystemEntries(data, "*.damaged1", SearchOption.AllDirectories).Select(Path.GetFileName)
            : [];
        // Superset allows further copies besides these three. "no folder" left no files to copy,
        // and "every value" left a store.json that can still be parsed, so its traces are looked
        // for inside that file.
        if (what is not ("no folder" or "every value"))
            Assert.Superset(
                new HashSet<string?> { "store.json.damaged1", "memory.json.damaged1", "match_save.damaged1" },
                kept.ToHashSet()
            );
        if (what == "every value")
            Assert.Contains(".damaged", File.ReadAllText(Path.Combine(data, "store.json")));
    }

    /// <summary>Damages a single file. Its data can be restored from copies.</summary>
    [Theory]
    [InlineData("store.json", "cut off")]
    [InlineData("store.json", "another's")]
    [InlineData("device/memory.json", "empty")]
    [InlineData("store.json", "missing")]
    [InlineData("save/match_save", "missing")]
    [InlineData("save/game_save", "overwritten")]
    [InlineData("save/match_save", "unreadable")]
    [InlineData("save/game_profile_save", "empty")]
    [InlineData("save/game_profile_save", "unreadable")]
    public void One_damaged_file_loses_no_data(string file, string how)
    {
        using var run = MatchPlayer.Start();
        var player = new MatchPlayer(run);
        player.StartFromMenu();
        for (var moves = 0; moves < 3; moves++)
            player.Move();
        run.Until(() => player.MayMove);
        // Read before the restart, to be compared with what the restored game reports.
        var (opponent, attempts) = (
            MatchPlayer.Service<GameManager>().Match!.BotAvatarId,
            MatchPlayer.Service<GameProfileManager>().TotalLevelAttempts
        );
        MatchPlayer.Service<UserProfileManager>().IsVibration = false;
        // A missing file is expected to cause no error; a file that exists but is spoilt must be
        // reported.
        if (how != "missing")
            run.ExpectError("cannot be read");
        run.Restart(() => DamageFile(Path.Combine(run.World.Files.Data, file), how, []));
        MatchPlayer.SkipLesson();
        player.StartFromMenu("Sheet/Continue");
        // Three moves of the player and three replies.
        Assert.Equal(6, player.Game.MoveHistory.Count);
        // Continuing a match counts as one more attempt: with 1 before the restart, 2 are expected
        // after it.
        Assert.Equal(
            (opponent, attempts + 1),
            (
                MatchPlayer.Service<GameManager>().Match!.BotAvatarId,
                MatchPlayer.Service<GameProfileManager>().TotalLevelAttempts
            )
        );
        Assert.Equal(
            (5, false),
            (
                MatchPlayer.Service<GameManager>().Match!.ScoreToWin,
                MatchPlayer.Service<UserProfileManager>().IsVibration
            )
        );
        player.Move();
    }

    /// <summary>A restarted tutorial would replace the saved match, and the player could not leave it.</summary>
    [Theory]
    [InlineData("missing", true)]
    [InlineData("cut off", true)]
    [InlineData("missing", false)]
    public void A_tutorial_whose_saved_progress_is_lost_does_not_restart(string how, bool hasMatch)
    {
        using var run = MatchPlayer.Start();
        var player = new MatchPlayer(run);
        run.Until(() => run.Scene == "Menu");
        if (hasMatch)
        {
            // The score of 2 to 1 is what the end of the test looks for, to tell this match from a
            // fresh one.
            player.StartFrom("4k3/8/8/8/8/8/4P3/4K3 w - - 0 1", won: 2, lost: 1);
            run.Back();
        }
        else
            MatchPlayer.Service<GameProfileManager>().OnGameFailed();
        // After the restart as well as here, arriving in the menu matters: a tutorial that started
        // again would lead elsewhere. Without a saved match this is the whole check.
        run.Until(() => run.Scene == "Menu");
        run.World.Files.Finish();
        var saves = Path.Combine(run.World.Files.Data, "save");
        if (how != "missing")
            run.ExpectError("cannot be read");
        run.Restart(() =>
        {
            foreach (var file in Directory.GetFiles(saves, DataKeys.TutorialData, SearchOption.AllDirectories))
                DamageFile(file, how, []);
        });
        run.Until(() => run.Scene == "Menu");
        run.Seconds(1);
        if (!hasMatch)
            return;
        player.StartFromMenu("Sheet/Continue");
        Assert.Equal(
            (2, 1),
            (
                MatchPlayer.Service<GameManager>().Match!.GameScore.PlayerWins,
                MatchPlayer.Service<GameManager>().Match!.GameScore.BotWins
            )
        );
    }

    /// <summary>
    /// Spoils one file in the way that the word names; an unknown word changes nothing. Only
    /// "locked" uses the list: the stream in it keeps the file closed to others until the caller
    /// disposes it.
    /// </summary>
    private static void DamageFile(string file, string how, List<FileStream> held)
    {
        switch (how)
        {
            case "missing":
                File.Delete(file);
                break;
            case "empty":
                File.WriteAllText(file, "");
                break;
            case "cut off":
                File.WriteAllText(file, "{");
                break;
            case "overwritten":
                File.WriteAllText(file, "\0\u0001\u0002 nothing that the game wrote");
                break;
            case "another's":
                // Puts readable content of the wrong kind into the file. The source is looked up
                // beside the target, so this works only for a file directly in the data folder,
                // such as store.json.
                File.Copy(Path.Combine(Path.GetDirectoryName(file)!, "device", "memory.json"), file, overwrite: true);
                break;
            case "locked":
                held.Add(new(file, FileMode.Open, FileAccess.ReadWrite, FileShare.None));
                break;
            // A folder in place of the file cannot be read even by an administrator.
            case "unreadable":
                File.Delete(file);
                Directory.CreateDirectory(file);
                break;
        }
    }

    private static void DamageValues(string store)
    {
        var texts = System.Text.Json.JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(store))!;
        // Enumeration follows the order in the file, as nothing is removed from the dictionary.
        // {"a":"1","b":"2"} becomes {"a":"1","b":"x"}, which is valid JSON with a useless value.
        foreach (var key in texts.Keys.Skip(1))
            texts[key] = "x"; // the first value says which file this is
        File.WriteAllText(store, System.Text.Json.JsonSerializer.Serialize(texts));
    }
}
