/*
 * Sets up what the tests of messages share. The order matters: the locker and the profile are
 * bound as services first, then the board is started, and only then is the message loaded and
 * initialised. Tests can thus change and inspect the same objects that the message uses.
 */
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game.Tests;

/// <summary>Provides the messages over a real board, on which White has just given checkmate.</summary>
public abstract class MessagesTest : BoardViewTest
{
    private protected readonly InputLocker Locker = new();
    private protected readonly GameProfileManager Profile;
    private protected readonly EmojiAnimator Messages;

    private protected MessagesTest(bool dark = false)
        : base(DeviceProfile.PhoneShort, dark)
    {
        _ = new Appearance(World);
        Profile = new(new KivoChessBinaryFileDataProvider(ApplicationUtils.SaveDirectory, new KivoChessSerializer()));
        var services = World.All<ProjectContext>().First();
        services.Bind(Locker);
        services.Bind(Profile);

        var game = new ChessGame(ChessPosition.FromFEN("5rk1/ppp2ppp/7B/8/4P3/5NQ1/PPP2PPP/R4RK1 w - - 0 1"));
        // The queen takes the pawn on g7, where the bishop on h6 protects it, so the king cannot
        // capture it.
        game.ExecuteUncheckedMove(new(ChessSquare.G3, ChessSquare.G7), ChessPieceType.Queen);
        Start(game);

        var page = new Box("Page", Run.Find<Node>("Screen"));
        page.FillParent();
        page.Add<TransformArabicFixer>();
        Messages = World.Assets.Load<EmojiAnimator>("board/message").Copy(page);
        Messages.Init();
    }
}
