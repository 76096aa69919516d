using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;
using KivoChess.Ui.Tests;

namespace KivoChess.Game.Tests;

/// <summary>A game screen that has nothing but its messages, over a board without pieces.</summary>
public abstract class MessagesTest : IDisposable
{
    private protected readonly TestRun Run;
    private protected readonly InputLocker Locker = new();
    private protected GameProfileManager Profile = null!;
    private protected EmojiAnimator Messages = null!;

    private protected MessagesTest(string language = "en", bool dark = false) =>
        Run = TestRun.Start(Begin, DeviceProfile.PhoneShort, options: new() { Language = language, Dark = dark });

    public void Dispose()
    {
        Run.Dispose();
        GC.SuppressFinalize(this);
    }

    private void Begin(World world)
    {
        _ = new Appearance(world);
        Profile = new(new KivoChessBinaryFileDataProvider(ApplicationUtils.SaveDirectory, new KivoChessSerializer()));
        var services = new Node("Services").Add<Services>();
        services.Bind(Locker);
        services.Bind(Profile);

        var screen = new Box("Screen");
        screen.Add<Canvas>().Order = new(-1);
        world.Camera.Size = 1.858f;
        world.Camera.Position = new(0, -0.033f, 0);
        world.Camera.Background = Color.Parse("#EDF1F6");
        for (var square = 0; square < 64; square++)
        {
            var tile = new Box("Tile") { Position = new((square % 8 - 3.5f) / 4, (square / 8 - 3.5f) / 4, 0), ExtraSize = new(0.25f) }.Add<Image>();
            (tile.Color, tile.Order) = (Color.Parse((square % 8 + square / 8) % 2 == 0 ? "#9CAEC6" : "#EEF2F7"), new(0));
        }
        var page = new Box("Page", screen);
        page.Fill();
        page.Add<TransformArabicFixer>();
        Messages = world.Assets.Load<EmojiAnimator>("board/message").Copy(page);
        Messages.Init();
    }

    private sealed class Services : ProjectContext
    {
        protected override void InitContainer() { }
    }
}
