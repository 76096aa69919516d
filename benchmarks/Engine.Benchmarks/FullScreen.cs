/*
 * Builds a world without a visible window and fills one page with a board and an interface, all
 * from code. The constructor creates the page first, because the board and the interface are
 * attached to it. Nothing moves until StartAnimations is called, so the same screen serves for
 * measuring both busy and idle frames. The world keeps its data in a temporary folder, which
 * Dispose removes.
 */
using System.Numerics;

namespace KivoChess.Engine.Benchmarks;

/// <summary>
/// Shows a screen with as many elements as in the game: 64 tiles, 32 pieces and 40 parts of the interface.
/// </summary>
internal sealed class FullScreen : IDisposable
{
    /// <summary>
    /// Eight tiles are 352 wide, which fits the page's width of 375.
    /// </summary>
    private const float Tile = 44;
    private readonly DirectoryInfo _home = Directory.CreateTempSubdirectory("kivo");
    private readonly Box _page;
    /// <summary>
    /// In the order of their squares, so index 0 is in one corner of the board and index 31 in the
    /// opposite one.
    /// </summary>
    private readonly List<Node> _pieces = [];

    /// <param name="gpu">Whether to draw with OpenGL, or null to let the engine choose.</param>
    public FullScreen(bool? gpu = null)
    {
        World = new(
            new() { Home = _home.FullName, Window = new("Benchmark", Offscreen: true, Zoom: 450 / 1080f, Gpu: gpu) }
        );
        _ = World.Window;
        _page = new("Page");
        _page.Add<Canvas>();
        Image(_page, Vector2.Zero, new(375, 812), "#F3F6FA");
        AddBoard();
        AddInterface();
    }

    public World World { get; }

    /// <summary>Moves one piece to and fro and fades another, without end.</summary>
    public void StartAnimations()
    {
        _pieces[0].MoveTo(_pieces[31].Position, 1).Repeat(-1, Repeat.Yoyo);
        _pieces[1].Get<Sprite>()!.FadeTo(0.2f, 1).Repeat(-1, Repeat.Yoyo);
    }

    public void Dispose()
    {
        // The world goes first, because its data folder is deleted next.
        World.Dispose();
        _home.Delete(recursive: true);
    }

    private void AddBoard()
    {
        var board = new Box("Board", _page) { ExtraSize = new(8 * Tile) };
        // Adding the row number shifts the colours by one in each row. Squares 7 and 8 give 7 and
        // 9, both odd, so the end of one row matches the start of the next.
        for (var i = 0; i < 64; i++)
            Image(board, Square(i), new(Tile), (i + i / 8) % 2 == 0 ? "#9CAEC6" : "#EEF2F7");
        for (var i = 0; i < 32; i++)
        {
            // The first 16 pieces fill squares 0 to 15. The others skip the four empty rows: piece
            // 16 stands on square 48.
            var piece = new Node("Piece", board) { Position = new(Square(i < 16 ? i : i + 32), 0) };
            var sprite = piece.Add<Sprite>();
            // Pieces 8 to 23 are pawns, the last 8 white and the first 8 black ones. The rest take
            // their letter from the column: piece 28 is 28 % 8 = 4, a black king.
            sprite.Picture = World.Assets.Load<Picture>(
                $"art/pieces/{(i < 16 ? 'w' : 'b')}{(i is > 7 and < 24 ? 'P' : "RNBQKBNR"[i % 8])}"
            );
            sprite.Size = new(Tile * 1.1f);
            _pieces.Add(piece);
        }
    }

    /// <summary>Adds two players above and below the board, a row of buttons, and captured pieces.</summary>
    private void AddInterface()
    {
        // The board ends 176 from the centre, so 210 places the players just outside it.
        foreach (var side in (int[])[-1, 1])
        {
            Image(_page, new(-150, side * 210), new(40), "#FFFFFF").Picture = World.Assets.Load<Picture>(
                "icons/avatar-player"
            );
            Text(new(-20, side * 205), 15, "fonts/semibold", "Player");
            Text(new(-20, side * 225), 13, "fonts/regular", "Level 4, fourteen moves");
            for (var i = 0; i < 8; i++)
                Image(_page, new(40 + 16 * i, side * 210), new(16), "#A3AFBE").Picture = World.Assets.Load<Picture>(
                    "art/glyphs/P"
                );
        }
        // The pattern always matches. It only gives the array a name, so that Index can supply
        // each icon's number.
        foreach (var (i, icon) in (string[])["undo", "hint", "settings", "home"] is var icons ? icons.Index() : [])
        {
            // The centres are 90 apart and the cards 80 wide, which leaves gaps of 10.
            var place = new Vector2(-135 + 90 * i, -300);
            var card = Image(_page, place, new(80, 56), "#FFFFFF");
            card.Radius = 16;
            card.Node.Add<Button>();
            var shadow = card.Node.Add<Shadow>();
            shadow.Color = Color.Parse("#1C335417");
            shadow.Drop = 6;
            shadow.Blur = 20;
            Image(_page, place, new(24), "#344861").Picture = World.Assets.Load<Picture>($"icons/{icon}");
            Text(place - new Vector2(0, 40), 11, "fonts/semibold", icon);
        }
        Text(new(0, 300), 34, "fonts/bold", "Your move");
        Image(_page, new(0, 260), new(375, 1), "#E3E9F0");
    }

    /// <summary>
    /// Places are measured from the board's centre to the square's centre: square 0 is at (-154,
    /// -154) and square 63 at (154, 154).
    /// </summary>
    private static Vector2 Square(int i) => new((i % 8 - 3.5f) * Tile, (i / 8 - 3.5f) * Tile);

    private static Image Image(Node parent, Vector2 place, Vector2 size, string color)
    {
        var image = new Box("Image", parent) { Offset = place, ExtraSize = size }.Add<Image>();
        image.Color = Color.Parse(color);
        return image;
    }

    private void Text(Vector2 place, float size, string font, string text)
    {
        var label = new Box("Text", _page) { Offset = place, ExtraSize = new(220, size * 1.4f) }.Add<Label>();
        label.Text = text;
        label.Size = size;
        label.Font = World.Assets.Load<FontStyle>(font);
        label.Color = Color.Parse("#344861");
    }
}
