using System.Globalization;

namespace KivoChess.Ui;

/// <summary>A day of the month for a placeholder. Languages with a special form for the first day give it in the text: "{0:1er} janvier".</summary>
public readonly record struct MonthDay(int Day) : IFormattable
{
    public string ToString(string? format, IFormatProvider? formatProvider) =>
        Day == 1 && !string.IsNullOrEmpty(format) ? format : Day.ToString(CultureInfo.InvariantCulture);
}
