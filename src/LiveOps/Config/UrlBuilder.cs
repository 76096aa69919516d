namespace KivoChess.LiveOps;

/// <summary>Adds parameters to an address. Parameters without a value are left out.</summary>
public sealed class UrlBuilder(string url)
{
    private bool _isParameter;

    public string Url { get; private set; } = url;

    public UrlBuilder AddParameter(string? key, string? value)
    {
        if (string.IsNullOrEmpty(key) || string.IsNullOrEmpty(value))
            return this;
        Url += $"{(_isParameter ? '&' : '?')}{Uri.EscapeDataString(key)}={Uri.EscapeDataString(value)}";
        _isParameter = true;
        return this;
    }

    public override string ToString() => Url;
}
