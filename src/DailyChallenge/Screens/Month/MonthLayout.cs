using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge;

/// <summary>
/// Where everything of a month lies on a page of this size. A phone has the cup above the days; what it is longer than a short one goes mostly
/// to the cup. A tablet shows the same half as large again, and side by side when it is held wide.
/// </summary>
/// <param name="Page">In units; all other measures are in those of the drawing, which is shown larger by <paramref name="Scale"/>.</param>
/// <param name="CentreWidth">Width of the part in the page's middle that has the cup and the days of a wide page. Only the floor reaches the page's edges.</param>
public readonly record struct MonthLayout(Vector2 Page, float CentreWidth, float Scale, bool IsWide)
{
    private const float ShortPhoneHeight = 667, SheetTop = 238, CardWidth = 363, CardHeight = 462, CardMargin = 26.7f, WideFloorHeight = 406, WideHeight = 556, TabBar = 33;

    /// <summary>On a tablet the play button is as large as those of the menu, and no wider than the card.</summary>
    private const float TabletButtonScale = 1.2f, CardPadding = 18.7f, TabletPlayWidth = CardWidth - 2 * CardPadding, TabletPlayHeight = 40;

    /// <summary>Distance from the middle of a tablet's month name to the outer edge of an arrow. The longest names have room between the arrows.</summary>
    private const float TabletArrowReach = 154;

    public static MonthLayout For(Vector2 page)
    {
        var (screen, scale) = (World.Current.Screen, DailyChallengeUiUtils.Scale);
        return new(page, page.X * screen.DevicePixels.X / screen.Pixels.X / scale, scale, ScreenUtils.IsTablet && SideBySide.FitsInto(page));
    }

    public Vector2 Size => Page / Scale;

    private static bool IsTablet => ScreenUtils.IsTablet;

    /// <summary>What there is more of than on a short phone.</summary>
    private float ExtraHeight => IsWide ? 0 : Size.Y - ShortPhoneHeight;

    /// <summary>Distance by which everything on a wide page lies lower because the page is higher than a tablet.</summary>
    private float WideOffsetY => IsWide ? MathF.Max(Size.Y - WideHeight, 0) / 2 : 0;

    /// <summary>From the upper edge; of a card, its own upper edge.</summary>
    public float SheetY => IsWide ? CardMargin + WideOffsetY : SheetTop + 0.6f * ExtraHeight;
    public float SheetX => IsWide ? (Size.X + CentreWidth) / 2 - CardWidth - CardMargin : 0;
    public float SheetWidth => IsWide ? CardWidth : Size.X;
    public float SheetHeight => IsWide ? CardHeight : Size.Y - SheetY;

    public float SheetRadius => IsWide ? 28 / Scale : 28;

    public float CupSize => IsWide ? 260 : 150 + ExtraHeight / 3;

    /// <summary>The foot of the cup, and what it stands on.</summary>
    public float CupBottom => IsWide ? 471 + WideOffsetY : SheetY - 6;
    public float CupAreaX => IsWide ? (Size.X - CentreWidth) / 2 : 0;
    public float CupAreaWidth => IsWide ? SheetX + 16 - CupAreaX : Size.X;

    /// <summary>The floor's picture reaches from below the month's name to behind the sheet, and beyond the page on both sides.</summary>
    public float FloorY => IsWide ? Size.Y - TabBar - FloorHeight : 60;
    public float FloorHeight => IsWide ? WideFloorHeight + WideOffsetY : SheetY + 29 - FloorY;
    public float FloorWidth => FloorHeight * 1100 / 300;
    public float HeaderY => IsWide ? 25 + WideOffsetY : 0;

    /// <summary>The arrows stand beside the month's name, on a phone at the edges. They are no larger than a finger needs where all else is.</summary>
    public float PreviousX => IsTablet ? CupAreaX + CupAreaWidth / 2 - TabletArrowReach : 16;
    public float NextX => IsTablet ? CupAreaX + CupAreaWidth / 2 + TabletArrowReach : Size.X - 16;
    public float ArrowY => IsWide ? 61.3f + WideOffsetY : 38;
    public float ArrowScale => IsTablet ? 1 / Scale : 1;

    public float RowHeight => IsWide ? 59 : 41 + ExtraHeight / 20;
    public float ColumnWidth => IsWide ? 46.5f : Math.Min(49, (SheetWidth - 32) / 7);

    /// <summary>The lower edge of the play button, above that of the page.</summary>
    public float PlayBottom => IsWide ? Size.Y - SheetY - CardHeight + CardPadding : 70 + ExtraHeight / 10;
    public float PlayX => SheetX + (SheetWidth - PlayWidth) / 2;
    public float PlayWidth => IsTablet ? TabletPlayWidth : SheetWidth - 48;
    public float PlayHeight => IsTablet ? TabletPlayHeight : 56;

    /// <summary>How much larger than in its template the button is drawn, text included. Its width and height are those that it has then.</summary>
    public float PlayScale => IsTablet ? TabletButtonScale / Scale : 1;
}
