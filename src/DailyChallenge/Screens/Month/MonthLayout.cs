using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>
/// Positions and sizes on a calendar page. On a phone the cup is above the days, and gets most of the additional height
/// of a long phone. On a tablet everything is larger, and in a wide window the cup and the days are side by side.
/// </summary>
/// <param name="Page">
/// Size of the page in units. All other values have to be multiplied by <paramref name="Scale"/> to get units.
/// </param>
/// <param name="CentreWidth">
/// Width of the area in the middle that contains the cup and the days of a wide page. Only the floor below the cup is
/// wider.
/// </param>
public readonly record struct MonthLayout(Vector2 Page, float CentreWidth, float Scale, bool IsWide)
{
    private const float ShortPhoneHeight = 667;
    private const float SheetTop = 238;
    private const float CardWidth = 363;
    private const float CardHeight = 462;
    private const float CardMargin = 26.7f;
    private const float WideFloorHeight = 406;
    private const float WideHeight = 556;
    private const float TabBar = 33;

    /// <summary>Scale of the play button on a tablet, where it is as large as the buttons of the menu.</summary>
    private const float TabletButtonScale = 1.2f;

    /// <summary>Space between the edge of the card with the days and the button.</summary>
    private const float CardPadding = 18.7f;

    /// <summary>Width of the play button on a tablet. The button is not wider than the days.</summary>
    private const float TabletPlayWidth = CardWidth - 2 * CardPadding;

    /// <summary>Height of the play button on a tablet.</summary>
    private const float TabletPlayHeight = 40;

    /// <summary>
    /// Distance from the middle of a tablet's month name to the outer edge of an arrow. The longest names fit between
    /// the arrows.
    /// </summary>
    private const float TabletArrowDistance = 154;

    public static MonthLayout For(Vector2 page)
    {
        var (screen, scale) = (World.Current.Screen, DailyChallengeUiUtils.Scale);
        return new(
            page,
            page.X * screen.PixelsWithoutMargin.X / screen.Pixels.X / scale,
            scale,
            ScreenUtils.IsLandscape
        );
    }

    public Vector2 Size => Page / Scale;

    private static bool IsTablet => ScreenUtils.IsTablet;

    /// <summary>Additional height compared to a short phone.</summary>
    private float ExtraHeight => IsWide ? 0 : Size.Y - ShortPhoneHeight;

    /// <summary>How much lower the content of a wide page starts if the page is higher than a tablet.</summary>
    private float WideOffsetY => IsWide ? MathF.Max(Size.Y - WideHeight, 0) / 2 : 0;

    /// <summary>Distance between the upper edge of the page and the card with the days.</summary>
    public float SheetY => IsWide ? CardMargin + WideOffsetY : SheetTop + 0.6f * ExtraHeight;
    public float SheetX => IsWide ? (Size.X + CentreWidth) / 2 - CardWidth - CardMargin : 0;
    public float SheetWidth => IsWide ? CardWidth : Size.X;
    public float SheetHeight => IsWide ? CardHeight : Size.Y - SheetY;

    public float SheetRadius => IsWide ? 28 / Scale : 28;

    public float CupSize => IsWide ? 260 : 150 + ExtraHeight / 3;

    /// <summary>Position of the cup's lower edge.</summary>
    public float CupBottom => IsWide ? 471 + WideOffsetY : SheetY - 6;
    public float CupAreaX => IsWide ? (Size.X - CentreWidth) / 2 : 0;
    public float CupAreaWidth => IsWide ? SheetX + 16 - CupAreaX : Size.X;

    /// <summary>Upper edge of the picture with the floor on which the cup stands.</summary>
    public float FloorY => IsWide ? Size.Y - TabBar - FloorHeight : 60;
    public float FloorHeight => IsWide ? WideFloorHeight + WideOffsetY : SheetY + 29 - FloorY;
    public float FloorWidth => FloorHeight * 1100 / 300;
    public float HeaderY => IsWide ? 25 + WideOffsetY : 0;

    /// <summary>
    /// The arrows are beside the month's name, or on a phone at the edges of the page. On a tablet they are not
    /// enlarged.
    /// </summary>
    public float PreviousX => IsTablet ? CupAreaX + CupAreaWidth / 2 - TabletArrowDistance : 16;
    public float NextX => IsTablet ? CupAreaX + CupAreaWidth / 2 + TabletArrowDistance : Size.X - 16;
    public float ArrowY => IsWide ? 61.3f + WideOffsetY : 38;
    public float ArrowScale => IsTablet ? 1 / Scale : 1;

    public float RowHeight => IsWide ? 59 : 41 + ExtraHeight / 20;
    public float ColumnWidth => IsWide ? 46.5f : Math.Min(49, (SheetWidth - 32) / 7);

    /// <summary>Distance between the lower edges of the play button and the page.</summary>
    public float PlayBottomMargin => IsWide ? Size.Y - SheetY - CardHeight + CardPadding : 70 + ExtraHeight / 10;
    public float PlayX => SheetX + (SheetWidth - PlayWidth) / 2;
    public float PlayWidth => IsTablet ? TabletPlayWidth : SheetWidth - 48;
    public float PlayHeight => IsTablet ? TabletPlayHeight : 56;

    /// <summary>
    /// Scale of the play button including its text. <see cref="PlayWidth"/> and <see cref="PlayHeight"/> are its size
    /// after scaling.
    /// </summary>
    public float PlayScale => IsTablet ? TabletButtonScale / Scale : 1;
}
