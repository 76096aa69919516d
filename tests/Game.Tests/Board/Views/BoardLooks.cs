/*
 * Takes pictures of a fixed position on a short phone, before and after a tap on the knight on f3.
 */
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

public sealed class PhoneBoardLooks() : BoardViewTest(DeviceProfile.PhoneShort)
{
    [Fact]
    public void The_board_looks_as_designed()
    {
        Start("r4rk1/pp1b1ppp/2p2n2/4p3/1b2P3/3P1N2/PPP2PPP/RNB2RK1 w - - 0 1");
        Run.Picture("board");
        Tap(ChessSquare.F3);
        Run.Picture("board-selected");
    }
}
