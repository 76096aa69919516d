using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>A language in lower case, such as "pt", optionally with a country such as "br" or a script.</summary>
public sealed class LocalizationLanguage : IEquatable<LocalizationLanguage>
{
    [Authored]
    public string? Code = "";

    [Authored]
    public string? Country = "";

    [Authored]
    public string? Script = "";

    public LocalizationLanguage() { }

    public LocalizationLanguage(Language language)
    {
        Code = Lower(language.Code);
        Country = Lower(language.Country);
        Script = Lower(language.Script);
    }

    public bool IsValid =>
        !string.IsNullOrEmpty(Code) || !string.IsNullOrEmpty(Country) || !string.IsNullOrEmpty(Script);

    public bool Equals(LocalizationLanguage? other) =>
        other is not null && Code == other.Code && Country == other.Country && Script == other.Script;

    public override bool Equals(object? obj) => Equals(obj as LocalizationLanguage);

    public override int GetHashCode() => HashCode.Combine(Code, Country, Script);

    /// <summary>Returns the parts without separators, such as "ptbr" or "zhhant".</summary>
    public override string ToString() => $"{Code}{Country}{Script}";

    internal LocalizationLanguage ToLowerCase() =>
        new()
        {
            Code = Lower(Code),
            Country = Lower(Country),
            Script = Lower(Script),
        };

    private static string? Lower(string? part) => part?.ToLowerInvariant();
}
