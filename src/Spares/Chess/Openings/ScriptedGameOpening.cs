namespace KivoChess.Chess;

/// <summary>
/// An opening with fixed moves, which are played one after the other without looking at the board. One side plays them,
/// so they are used at every second half-move.
/// </summary>
public abstract class ScriptedGameOpening(string script) : ChessGameOpening
{
    private readonly string[] _script = script.Split(' ');

    public override ChessMove GetMove(int moveNumber) =>
        moveNumber > 0 && moveNumber % 2 == 1 && moveNumber / 2 < _script.Length
            ? ChessMove.Parse(_script[moveNumber / 2])
            : default;
}

public sealed class ChessGameOpening2() : ScriptedGameOpening("C2D2 D2E2 E2F2 F2F1 F1H1");

public sealed class ChessGameOpening3() : ScriptedGameOpening("C2D2 D2E2 E2E1 E1F1");

public sealed class ChessGameOpening4() : ScriptedGameOpening("E2A6");

public sealed class ChessGameOpening5() : ScriptedGameOpening("A8A6 E2A6");

public sealed class ChessGameOpening6() : ScriptedGameOpening("A8A6 E2B5");

public sealed class ChessGameOpening7() : ScriptedGameOpening("A8A6 A2B2");

public sealed class ChessGameOpening9() : ScriptedGameOpening("E2A6 A6A5");

public sealed class ChessGameOpening10() : ScriptedGameOpening("A8A6 A6A5");

public sealed class ChessGameOpening11() : ScriptedGameOpening("A8A6 A2B2");

public sealed class ChessGameOpening12() : ScriptedGameOpening("A8A6 C1A3");

public sealed class ChessGameOpening13() : ScriptedGameOpening("C8C6 E1C3 A3C3");

public sealed class ChessGameOpening14() : ScriptedGameOpening("C8C6 F1C4 B4C4");

public sealed class ChessGameOpening15() : ScriptedGameOpening("C8C6 D2C3 B4C3 E1C3");
