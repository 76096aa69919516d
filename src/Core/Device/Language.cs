namespace KivoChess.Core;

/// <summary>A language that the player has selected on the device. All parts except the code can be empty.</summary>
public sealed record Language(string Code, string Country = "", string Variant = "", string Script = "")
{
    /// <summary>Reads a language tag, such as "de", "pt-BR" or "zh-Hant-TW".</summary>
    public static Language Parse(string tag)
    {
        var parts = tag.Split('-', '_');
        var language = new Language(parts[0]);
        foreach (var part in parts.Skip(1))
            language = part.Length switch
            {
                4 => language with { Script = part },
                2 or 3 => language with { Country = part },
                _ => language with { Variant = part },
            };
        return language;
    }

    public override string ToString() => Script.Length == 0 ? $"{Code}_{Country}" : $"{Code}_{Country}_{Script}";
}
