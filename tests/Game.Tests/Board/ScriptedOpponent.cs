using KivoChess.Chess;

namespace KivoChess.Game.Tests;

/// <summary>A game whose opponent answers with moves of the test, on the same thread as the real search.</summary>
internal sealed class ScriptedOpponent(Func<ChessGame, ChessMove?> answer, string? fen = null)
    : ChessGameAI(new DifficultyLevel(8), fen is null ? new ChessPosition() : ChessPosition.FromFEN(fen))
{
    public override ChessMove? AITurnToMove() => answer(this);
}
