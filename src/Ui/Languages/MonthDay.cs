using System.Globalization;

namespace KivoChess.Ui;

/// <summary>A day to fill into a text. Languages that write the first one in a way of its own say how: "{0:1er} janvier".</summary>
public readonly record struct MonthDay(int Day) : IFormattable
{
    public string ToString(string? format, IFormatProvider? formatProvider) =>
        Day == 1 && !string.IsNullOrEmpty(format) ? format : Day.ToString(CultureInfo.InvariantCulture);
}
