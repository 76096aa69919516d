using KivoChess.Chess;

namespace KivoChess.Match;

/// <summary>A round has ended on the board.</summary>
/// <param name="IsTutorial">It was the guided first game. The rounds that follow it in its match are ordinary ones.</param>
/// <param name="Opponent">Its level, from 6 to 10.</param>
/// <param name="PlayerMovesCount">The player's moves.</param>
/// <param name="UndoCount">Moves that the player has taken back.</param>
/// <param name="IsLevel">It was a feature's level, which begins with an advantage.</param>
public sealed record RoundOutcome(
    GameMode Mode, bool IsTutorial, int Opponent, KivoChessGameWinner Winner, ChessGameFinishType FinishType, int PlayerMovesCount, int UndoCount, bool IsLevel);

/// <summary>A level has ended: a whole match, or one level of a feature.</summary>
/// <param name="Level">As it was asked for, with its mode and its progress: 1 for a win, else 0.</param>
/// <param name="Seconds">Time played in the last round, in all its sittings.</param>
public sealed record LevelOutcome(IGameData Level, bool IsWon, int Seconds);
