/*
 * Wires the two menu buttons at start: one begins a new game, the other resumes the saved match
 * and is active only if one could be loaded then.
 */
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Game;

/// <summary>A menu with the two buttons that a match needs.</summary>
public sealed class PlainMenu : Component
{
    [Authored] private Button _newGame = null!, _continue = null!;

    protected override void OnStarted()
    {
        _continue.Node.Active = ProjectContext.GetInstance<MatchSaveProvider>()!.LoadMatch() is not null;
        _newGame.Clicked += () => ProjectContext.GetInstance<StartNewModeGameCommand>()!.StartNewGame();
        _continue.Clicked += () =>
        {
            // Loads the match again, because the check at start kept none; without a match the
            // click does nothing.
            if (ProjectContext.GetInstance<MatchSaveProvider>()!.LoadMatch() is { } match)
                ProjectContext.GetInstance<GameModeController>()!.RequestGameStart(new DefaultGameData(match.GameMode, null));
        };
    }
}
