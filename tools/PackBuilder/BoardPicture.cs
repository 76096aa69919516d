using SkiaSharp;

namespace KivoChess.PackBuilder;

/// <summary>A position at a glance, in the game's own colours and pieces.</summary>
internal sealed class BoardPicture
{
    /// <summary>A piece may reach so many pixels over its square.</summary>
    private const int Edge = 2;
    private const string Look = "data/board-light.xml";
    private const int Square = 32, Side = 8 * Square;
    /// <summary>As on the large board, pieces stand a little above the middle, but no crown may be cut off at the edge.</summary>
    private const float PieceSize = 1.04f * Square, Left = -0.02f * Square, Top = -0.05f * Square;

    /// <summary>Drawn once, in pixels: boards are made by several threads, and one drawing looks a little different to each that uses it at the same time.</summary>
    private readonly Dictionary<char, SKImage> _pieces = [];
    private readonly SKColor _light, _dark;
    private readonly string _look;
    private readonly KeptPictures _pictures;

    public BoardPicture(Sources source)
    {
        _pictures = source.Pictures;
        _look = source.Text(Look);
        var board = source.Xml(Look);
        (_light, _dark) = (SKColor.Parse((string)board.Attribute("whiteTileColor")!), SKColor.Parse((string)board.Attribute("blackTileColor")!));
        foreach (var letter in "KQRBNPkqrbnp")
        {
            var drawing = source.Text($"art/pieces/{(char.IsUpper(letter) ? 'w' : 'b')}{char.ToUpperInvariant(letter)}.svg");
            _pieces[letter] = Piece(drawing);
            _look += drawing;
        }
    }

    private static SKImage Piece(string drawing)
    {
        var piece = Drawing.Read(drawing);
        using var surface = SKSurface.Create(new SKImageInfo(Square + 2 * Edge, Square + 2 * Edge));
        surface.Canvas.Translate(Edge + Left, Edge + Top);
        surface.Canvas.Scale(PieceSize / piece.CullRect.Width);
        surface.Canvas.DrawPicture(piece);
        return surface.Snapshot();
    }

    public byte[] Draw(string fen)
    {
        var placement = fen.Split(' ')[0];
        return _pictures.Get(_look + placement, Side, Side, canvas => Draw(canvas, placement));
    }

    private void Draw(SKCanvas canvas, string placement)
    {
        using var paint = new SKPaint();
        for (var place = 0; place < 64; place++)
        {
            paint.Color = (place / 8 + place % 8) % 2 == 0 ? _light : _dark;
            canvas.DrawRect(SKRect.Create(place % 8 * Square, place / 8 * Square, Square, Square), paint);
        }

        var (x, y) = (0, 0);
        foreach (var sign in placement)
        {
            if (sign == '/') (x, y) = (0, y + 1);
            else if (char.IsAsciiDigit(sign)) x += sign - '0';
            else canvas.DrawImage(_pieces[sign], x++ * Square - Edge, y * Square - Edge, SKSamplingOptions.Default);
        }
    }
}
