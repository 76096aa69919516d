/*
 * Connects the menu buttons to scene changes and to quitting. The scene methods are static, so
 * that code without a menu instance can call them too, and all go through Load.
 */
using KivoChess.Engine;

namespace KivoChess.Demo;

/// <summary>The menu with a button for each of the three tools.</summary>
public sealed class MainMenu : Component
{
    [Authored]
    private Button _board = null!;

    [Authored]
    private Button _puzzles = null!;

    [Authored]
    private Button _player = null!;

    [Authored]
    private Button _exit = null!;

    public static void ToMainMenu() => Load(Scene.MainMenu);

    public static void ToChessGameScene() => Load(Scene.Chess);

    public static void ToChessPuzzleScene() => Load(Scene.ChessPuzzle);

    public static void ToPGNPlayerScene() => Load(Scene.PgnPlayer);

    protected override void OnStarted()
    {
        _board.Clicked += ToChessGameScene;
        _puzzles.Clicked += ToChessPuzzleScene;
        _player.Clicked += ToPGNPlayerScene;
        _exit.Clicked += World.Quit;
    }

    /// <summary>
    /// The enum name selects the template: DemoApp puts it in lower case, so ChessPuzzle loads
    /// demo/chesspuzzle. Renaming a member of Scene therefore requires renaming its template.
    /// </summary>
    private static void Load(Scene scene) => World.Current.Scenes.Load(scene.ToString());
}
