/*
 * Checks what the store does when a save file is unreadable, a value cannot be serialized or the
 * disk refuses writes. Each test announces the expected error through Run.ExpectError, causes it
 * through Store, Games or Matches, and then compares the files on the disk and the number of
 * logged Problems.
 */
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

public sealed class KivoChessBinaryFileDataProviderTests : SavesTest
{
    [Theory]
    [InlineData("")]
    [InlineData("00")]
    [InlineData("02010001")]
    [InlineData("010100010013000000210034")]
    public void A_damaged_save_is_ignored_and_copied_before_it_is_replaced(string damaged)
    {
        // The longest row equals the first 12 bytes of the GameSave in KivoChessSerializerTests,
        // so that file starts correctly and ends too early.
        var bytes = Convert.FromHexString(damaged);
        Run.ExpectError("cannot be read and is kept as");
        foreach (var key in new[] { DataKeys.GameSave, DataKeys.MatchSave, DataKeys.ProgressSave })
            World.Files.Write(Path.Combine(Folder, key), bytes);
        Assert.True(Games.HaveGame);
        Assert.Null(Games.LoadGame());
        Assert.Null(Matches.LoadMatch());
        // Reading leaves the damaged files under their own names. Copies appear only when a file
        // is replaced or deleted.
        Assert.Equal(["game_save", "match_save", "progress_save"], Files);

        Games.SaveGame(NewRound());
        // The second save finds a readable file, so there is no second copy.
        Games.SaveGame(NewRound());
        Matches.DeleteMatch();
        Store.SetValue(DataKeys.ProgressSave, new ProgressSave()); // saved without being loaded first
        Assert.Equal(
            ["game_save", "game_save.damaged1", "match_save.damaged1", "progress_save", "progress_save.damaged1"],
            Files
        );
        Assert.All(Directory.GetFiles(Folder, "*.damaged1"), kept => Assert.Equal(bytes, File.ReadAllBytes(kept)));
        Assert.Equal(3, Problems.Count);
        Assert.Empty(Games.LoadGame()!.Moves);
    }

    [Fact]
    public void A_value_that_cannot_be_saved_does_not_change_the_file()
    {
        Games.SaveGame(NewRound());
        Run.ExpectError("unexpected type");
        Store.SetValue<GameSave?>(DataKeys.GameSave, null);
        Store.SetValue(DataKeys.GameSave, "text");
        Assert.Equal(2, Problems.Count);
        Assert.NotNull(Games.LoadGame());
        // An empty key throws at once and names the type, whereas an unsuitable value is only
        // logged.
        Assert.Contains("GameSave", Assert.Throws<ArgumentException>(() => Store.SetValue("", new GameSave())).Message);
    }

    [Fact]
    public void A_full_disk_is_reported_once_and_the_match_continues()
    {
        Run.ExpectError(nameof(IOException));
        // A file at this path prevents the folder from being created, so writes fail with an
        // IOException.
        File.WriteAllText(Folder, "a file where the folder should be");
        for (var round = 1; round <= 3; round++)
        {
            Games.SaveGame(NewRound());
            Matches.SaveMatch(new MatchSave { TotalGames = round });
            World.Files.Finish();
            Assert.Equal(round, Matches.LoadMatch()!.TotalGames);
            Games.DeleteSave();
            Assert.False(Games.HaveGame);
        }
        World.Frame();
        Assert.Single(Problems);

        File.Delete(Folder);
        Run.Restart();
        // The last value was kept in memory and reaches the disk once the path is free. The
        // deleted round does not come back.
        Assert.Equal(3, Matches.LoadMatch()!.TotalGames);
        Assert.Equal(["match_save"], Files);
    }
}
