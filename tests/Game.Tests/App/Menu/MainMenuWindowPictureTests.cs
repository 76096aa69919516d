/*
 * Walks once through the screens around a new game and compares a picture of each with the
 * expected one. The route goes from the empty menu through the difficulty and the rounds into a
 * game, then back to a menu with a saved match. All pictures are taken by the local function Look,
 * which needs the run to stand on the wanted screen already.
 */
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game.Tests;

/// <summary>Takes pictures of the menu and of the windows before a new game.</summary>
public sealed class MainMenuWindowPictureTests
{
    [Theory]
    [InlineData("phone-short", "en", false)]
    [InlineData("phone", "ar", true)]
    [InlineData("phone-short", "de", true)]
    [InlineData("phone-short", "ru", false)]
    [InlineData("phone-short", "fr", false)]
    [InlineData("phone-short", "es", false)]
    [InlineData("phone-short", "pt", true)]
    [InlineData("tablet", "en", false)]
    public void The_menu_and_the_windows_before_a_new_game_look_right(string device, string language, bool dark)
    {
        // Makes the picture names unique for each case, for example "menu-new-phone-ar-dark".
        var name = $"{device}-{language}-{(dark ? "dark" : "light")}";
        using var run = MatchPlayer.Start(DeviceProfile.Named(device), new() { Language = language, Dark = dark });
        run.Until(() => run.Scene == "Menu");
        Look("menu-new");
        run.Tap("MainMenu/Sheet/NewGame");
        Look("difficulty");
        run.Tap("Levels/Easy");
        run.Seconds(0.5);
        run.Tap("Rounds/Ground/Sheet/Play");
        run.Until(() => run.Scene == "Game");
        run.Seconds(1);
        // Opens the popup directly, so that no match has to be won for its picture.
        ProjectContext
            .Service<WindowsManager>()
            .Open<DifficultyUnlockedWindowController, DifficultyUnlockedSettings>(
                new() { UnlockedDifficulty = DifficultyType.Hard },
                isPopup: true
            );
        // This label has smaller letters in Russian, because the name is longer there.
        Look("difficulty-unlocked", except: "ComputersName");
        run.Tap("DifficultyUnlocked/Frame/Card/Refuse");
        run.Seconds(0.5);
        // Leaving the game keeps the match, so the menu now offers to continue and a new game
        // needs confirmation.
        run.Back();
        run.Until(() => run.Scene == "Menu");
        Look("menu-saved");
        run.Tap("MainMenu/Sheet/NewGame");
        Look("confirm-new-game");

        void Look(string screen, string? except = null)
        {
            run.Seconds(0.6);
            run.ComparePicture($"{screen}-{name}", except);
            if (device != "tablet")
                return;
            run.Rotate();
            run.Seconds(0.2);
            run.ComparePicture($"{screen}-{name}-turned");
            // Turns the tablet back, so that the next taps and pictures start from the first
            // orientation.
            run.Rotate();
            run.Seconds(0.2);
        }
    }
}
