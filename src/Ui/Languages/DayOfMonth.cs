using System.Globalization;

namespace KivoChess.Ui;

/// <summary>
/// A day of the month that is inserted into a text. In some languages the first day has a special form, which the text
/// contains: "{0:1er} janvier".
/// </summary>
public readonly record struct DayOfMonth(int Day) : IFormattable
{
    public string ToString(string? format, IFormatProvider? formatProvider) =>
        Day == 1 && !string.IsNullOrEmpty(format) ? format : Day.ToString(CultureInfo.InvariantCulture);
}
