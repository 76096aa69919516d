using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

/// <summary>
/// Plays whole games. The player's moves are taps on the screen, and the opponent answers as in the published game.
/// </summary>
public class PublishedGameTests() : BoardViewTest(DeviceProfile.PhoneShort)
{
    /// <summary>
    /// A made-up game: both sides promote a pawn, one of them to a knight, and Black captures en passant and castles on
    /// the queen's side.
    /// </summary>
    internal const string AllSpecialMoves =
        "1.h4 g5 2.hxg5 h6 3.gxh6 d5 4.h7 d4 5.e4 dxe3 6.hxg8=N exf2+ 7.Ke2 fxg1=Q 8.Rxg1 Nc6 9.d3 Be6 10.g3 Qd6 11.Nc3 O-O-O";

    public static TheoryData<string, string> Games =>
        new()
        {
            { // Morphy at the opera, 1858: White castles on the queen's side
                "1.e4 e5 2.Nf3 d6 3.d4 Bg4 4.dxe5 Bxf3 5.Qxf3 dxe5 6.Bc4 Nf6 7.Qb3 Qe7 8.Nc3 c6 9.Bg5 b5 10.Nxb5 cxb5 11.Bxb5+ Nbd7 "
                    + "12.O-O-O Rd8 13.Rxd7 Rxd7 14.Rd1 Qe6 15.Bxd7+ Nxd7 16.Qb8+ Nxb8 17.Rd8#",
                "win Checkmate"
            },
            { // Gundersen and Faul, 1928: checkmate by an en passant capture
                "1.e4 e6 2.d4 d5 3.e5 c5 4.c3 cxd4 5.cxd4 Bb4+ 6.Nc3 Nc6 7.Nf3 Nge7 8.Bd3 O-O 9.Bxh7+ Kxh7 10.Ng5+ Kg6 11.h4 Nxd4 "
                    + "12.Qg4 f5 13.h5+ Kh6 14.Nxe6+ g5 15.hxg6#",
                "win Checkmate"
            },
            { // Byrne and Fischer, 1956: the player loses
                "1.Nf3 Nf6 2.c4 g6 3.Nc3 Bg7 4.d4 O-O 5.Bf4 d5 6.Qb3 dxc4 7.Qxc4 c6 8.e4 Nbd7 9.Rd1 Nb6 10.Qc5 Bg4 11.Bg5 Na4 12.Qa3 Nxc3 "
                    + "13.bxc3 Nxe4 14.Bxe7 Qb6 15.Bc4 Nxc3 16.Bc5 Rfe8+ 17.Kf1 Be6 18.Bxb6 Bxc4+ 19.Kg1 Ne2+ 20.Kf1 Nxd4+ 21.Kg1 Ne2+ 22.Kf1 Nc3+ "
                    + "23.Kg1 axb6 24.Qb4 Ra4 25.Qxb6 Nxd1 26.h3 Rxa2 27.Kh2 Nxf2 28.Re1 Rxe1 29.Qd8+ Bf8 30.Nxe1 Bd5 31.Nf3 Ne4 32.Qb8 b5 33.h4 h5 "
                    + "34.Ne5 Kg7 35.Kg1 Bc5+ 36.Kf1 Ng3+ 37.Ke1 Bb4+ 38.Kd1 Bb3+ 39.Kc1 Ne2+ 40.Kb1 Nc3+ 41.Kc1 Rc2#",
                "lose Checkmate"
            },
            { AllSpecialMoves, "captured Black Queen" },
        };

    [Theory]
    [MemberData(nameof(Games))]
    public void A_published_game_is_played_move_by_move(string text, string end) => Play(text, end);

    [Theory]
    [MemberData(nameof(Games))]
    public void A_published_game_is_played_with_each_move_confirmed(string text, string end)
    {
        Confirming = true;
        Play(text, end);
    }

    private void Play(string text, string end)
    {
        var played = ChessGame.FromAlgebraicNotation(text).MoveHistory;
        Board.MaxBookHalfMoves = 0;
        Start(new ScriptedOpponent(game => played[game.MoveCount].Move));

        foreach (var next in played.Where(done => done.Piece.Color.IsWhite))
        {
            Settle();
            CheckAgreement();
            Touch(next.Move.Start);
            Touch(next.Move.End);
            if (next.Type == ChessMoveType.Promotion)
            {
                Settle();
                Board.SetPromotionWhitePiece(next.PromotionType);
            }
            if (Confirming && !Game.HasGameFinished)
            {
                Settle();
                Confirm.ConfirmMove();
            }
        }
        Settle();

        CheckAgreement();
        Assert.Equal(played, Game.MoveHistory);
        Assert.Equal(end, Calls[^1]);
        Assert.Empty(Problems);
    }
}
