using System.Numerics;
using KivoChess.Core;

namespace KivoChess.DailyChallenge;

/// <summary>
/// Where everything of a month lies on a page of this size. A phone has the cup above the days; what it is longer than a short one goes mostly
/// to the cup. A tablet shows the same half as large again, and side by side when it is held wide.
/// </summary>
/// <param name="Page">In units; all other measures are in those of the drawing, which is shown larger by <paramref name="Scale"/>.</param>
public readonly record struct MonthLayout(Vector2 Page, float Scale, bool IsWide)
{
    private const float ShortPhone = 667, SheetTop = 238, Card = 363, CardHeight = 462, CardMargin = 26.7f, WideFloor = 406;

    public static MonthLayout For(Vector2 page) => new(page, DailyChallengeUiUtils.Scale, ScreenUtils.IsTablet && page.X > page.Y);

    public Vector2 Size => Page / Scale;

    /// <summary>What there is more of than on a short phone.</summary>
    private float Extra => IsWide ? 0 : Size.Y - ShortPhone;

    /// <summary>From the upper edge; of a card, its own upper edge.</summary>
    public float SheetY => IsWide ? CardMargin : SheetTop + 0.6f * Extra;
    public float SheetX => IsWide ? Size.X - Card - CardMargin : 0;
    public float SheetWidth => IsWide ? Card : Size.X;
    public float SheetHeight => IsWide ? CardHeight : Size.Y - SheetY;

    public float SheetRadius => IsWide ? 28 / Scale : 28;

    public float CupSize => IsWide ? 260 : 150 + Extra / 3;

    /// <summary>The foot of the cup, and what it stands on.</summary>
    public float CupFoot => IsWide ? 471 : SheetY - 6;
    public float CupRoomWidth => IsWide ? SheetX + 16 : Size.X;

    /// <summary>The floor's picture reaches from below the month's name to behind the sheet, and beyond the page on both sides.</summary>
    public float FloorY => IsWide ? Size.Y - 33 - WideFloor : 60;
    public float FloorHeight => IsWide ? WideFloor : SheetY + 29 - FloorY;
    public float FloorWidth => FloorHeight * 1100 / 300;
    public float HeaderY => IsWide ? 25 : 0;

    /// <summary>The arrows keep to the edges of the cup's room, and are no larger than a finger needs where all else is.</summary>
    public float ArrowX => IsWide ? CardMargin : 16;
    public float ArrowY => IsWide ? 61.3f : 38;
    public float ArrowScale => IsWide ? 1 / Scale : 1;

    public float RowHeight => IsWide ? 59 : 41 + Extra / 20;
    public float ColumnWidth => IsWide ? 46.5f : Math.Min(49, (SheetWidth - 32) / 7);

    /// <summary>The lower edge of the play button, above that of the page.</summary>
    public float PlayBottom => IsWide ? Size.Y - CardMargin - CardHeight + 18.7f : 70 + Extra / 10;
    public float PlayX => IsWide ? SheetX + 18.7f : 24;
    public float PlayWidth => SheetWidth - 2 * (IsWide ? 18.7f : 24);
    public float PlayHeight => IsWide ? 40 : 56;
}
