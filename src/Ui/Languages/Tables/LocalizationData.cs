namespace KivoChess.Ui;

/// <summary>The texts of one language.</summary>
public sealed class LocalizationData<T>
{
    public List<LocalizationItem<T>> LocalizationList { get; set; } = [];
    public Dictionary<string, T> LocalizationDictionary { get; set; } = [];

    /// <summary>The language is read from right to left.</summary>
    public bool IsArabic { get; set; }

    public bool IsDefault { get; set; }
}

/// <summary>Two items are the same if their keys are: the value is what a key has at the moment.</summary>
public sealed record LocalizationItem<T>(string Key, T Value)
{
    public bool Equals(LocalizationItem<T>? other) => other is not null && Key == other.Key;
    public override int GetHashCode() => Key.GetHashCode(StringComparison.Ordinal);
}
