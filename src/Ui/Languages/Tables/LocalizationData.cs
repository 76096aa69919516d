namespace KivoChess.Ui;

/// <summary>The texts of one language.</summary>
public sealed class LocalizationData<T>
{
    public List<LocalizationItem<T>> LocalizationList { get; set; } = [];
    public Dictionary<string, T> LocalizationDictionary { get; set; } = [];

    /// <summary>Whether the language is written from right to left.</summary>
    public bool IsArabic { get; set; }

    public bool IsDefault { get; set; }
}

/// <summary>A text with its key. Items with the same key are equal, even if their texts differ.</summary>
public sealed record LocalizationItem<T>(string Key, T Value)
{
    public bool Equals(LocalizationItem<T>? other) => other is not null && Key == other.Key;

    public override int GetHashCode() => Key.GetHashCode(StringComparison.Ordinal);
}
