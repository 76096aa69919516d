using System.Globalization;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Formats numbers with the separators of the active language, such as 12,500 or 12.500.</summary>
public sealed class CultureNumberFormatter(ILocalizationFileProvider provider)
{
    private NumberFormatInfo _format = NumberFormatInfo.InvariantInfo;

    /// <summary>
    /// Reads the separators of the active language. The English separators are the default, because some systems do not
    /// know other cultures.
    /// </summary>
    public void ConfigureCultureInfo()
    {
        _format = (NumberFormatInfo)NumberFormatInfo.InvariantInfo.Clone();
        if (provider.GetSeparator(SeparatorType.NumberGroupSeparator) is { Length: > 0 } group)
            _format.NumberGroupSeparator = group;
        if (provider.GetSeparator(SeparatorType.NumberDecimalSeparator) is { Length: > 0 } point)
            _format.NumberDecimalSeparator = point;
    }

    /// <param name="pattern">A .NET number format, such as "N0" for grouped thousands.</param>
    public string FormatNumber(int number, string pattern) => number.ToString(pattern, _format);

    public string FormatNumber(long number, string pattern) => number.ToString(pattern, _format);

    public string FormatNumber(float number, string pattern) => number.ToString(pattern, _format);

    public string FormatNumber(double number, string pattern) => number.ToString(pattern, _format);
}

/// <summary>Number separators of the languages that do not use the English ones.</summary>
public sealed class CultureInfoConfig
{
    [Authored]
    public List<CultureInfoData>? CulturesInfo = [];

    /// <summary>Returns the separator for a language, or null if the English one is used.</summary>
    public string? GetSeparator(string code, SeparatorType type)
    {
        foreach (var culture in CulturesInfo ?? [])
        {
            if (
                string.IsNullOrEmpty(culture.LanguageCode)
                || !culture.LanguageCode.Contains(code, StringComparison.Ordinal)
            )
                continue;
            if (culture.Separators?.Find(info => info.Type == type) is { } found)
                return found.Separator;
        }
        return null;
    }
}

public sealed class CultureInfoData
{
    /// <summary>One or more language codes, such as "de, es, pt".</summary>
    [Authored]
    public string? LanguageCode;

    [Authored]
    public List<SeparatorInfo>? Separators = [];
}

public sealed class SeparatorInfo
{
    [Authored]
    public SeparatorType Type;

    [Authored]
    public string? Separator;
}
