using SkiaSharp;

namespace KivoChess.PackBuilder;

/// <summary>Draws small pictures of positions, with the colours and pieces of the game.</summary>
internal sealed class BoardPicture
{
    /// <summary>Number of pixels by which a piece may extend over its square.</summary>
    private const int OverlapPixels = 2;
    private const string ColorsFile = "data/board-light.xml";

    /// <summary>Size of a piece, as a fraction of a square.</summary>
    private const float PieceSize = 1.04f;

    /// <summary>Offset of a piece from the left edge of its square, as a fraction of the square.</summary>
    private const float Left = -0.02f;

    /// <summary>
    /// Offset of a piece from the top of its square, as a fraction of the square. Pieces stand a little above the
    /// centre, as on the large board, but the edge of the picture must not cut off a crown.
    /// </summary>
    private const float Top = -0.05f;

    /// <summary>
    /// Each piece is drawn only once, as pixels, because a drawing gives slightly different results if several threads
    /// use it at the same time.
    /// </summary>
    private readonly Dictionary<char, SKImage> _pieces = [];
    private readonly SKColor _light;
    private readonly SKColor _dark;
    private readonly string _cacheKey;
    private readonly PictureCache _pictures;
    private readonly int _square;
    private readonly bool _isJpeg;

    /// <param name="square">Width and height of a square in pixels.</param>
    /// <param name="isJpeg">Whether the pictures are JPEG files, which saves half the size of large ones.</param>
    public BoardPicture(Sources source, int square, bool isJpeg = false)
    {
        _square = square;
        _isJpeg = isJpeg;
        _pictures = source.Pictures;
        _cacheKey = source.ReadText(ColorsFile);
        var board = source.ReadXml(ColorsFile);
        _light = SKColor.Parse((string)board.Attribute("whiteTileColor")!);
        _dark = SKColor.Parse((string)board.Attribute("blackTileColor")!);
        foreach (var letter in "KQRBNPkqrbnp")
        {
            var drawing = source.ReadText(
                $"art/pieces/{(char.IsUpper(letter) ? 'w' : 'b')}{char.ToUpperInvariant(letter)}.svg"
            );
            _pieces[letter] = DrawPiece(drawing);
            _cacheKey += drawing;
        }
    }

    private SKImage DrawPiece(string drawing)
    {
        var piece = Drawing.Read(drawing);
        using var surface = SKSurface.Create(new SKImageInfo(_square + 2 * OverlapPixels, _square + 2 * OverlapPixels));
        surface.Canvas.Translate(OverlapPixels + Left * _square, OverlapPixels + Top * _square);
        surface.Canvas.Scale(PieceSize * _square / piece.CullRect.Width);
        surface.Canvas.DrawPicture(piece);
        return surface.Snapshot();
    }

    public byte[] Draw(string fen)
    {
        var placement = fen.Split(' ')[0];
        return _pictures.GetOrDraw(
            _cacheKey + placement,
            8 * _square,
            8 * _square,
            canvas => Draw(canvas, placement),
            _isJpeg
        );
    }

    private void Draw(SKCanvas canvas, string placement)
    {
        using var paint = new SKPaint();
        for (var place = 0; place < 64; place++)
        {
            paint.Color = (place / 8 + place % 8) % 2 == 0 ? _light : _dark;
            canvas.DrawRect(SKRect.Create(place % 8 * _square, place / 8 * _square, _square, _square), paint);
        }

        var (x, y) = (0, 0);
        foreach (var sign in placement)
        {
            if (sign == '/')
            {
                x = 0;
                y = y + 1;
            }
            else if (char.IsAsciiDigit(sign))
                x += sign - '0';
            else
                canvas.DrawImage(
                    _pieces[sign],
                    x++ * _square - OverlapPixels,
                    y * _square - OverlapPixels,
                    SKSamplingOptions.Default
                );
        }
    }
}
