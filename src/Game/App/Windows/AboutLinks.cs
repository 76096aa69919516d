using KivoChess.Engine;

namespace KivoChess.Game;

/// <summary>
/// Addresses of the web pages that can be opened from the About window. A link without an address is hidden, unless the
/// game has the page itself: terms, privacy and licences.
/// </summary>
public sealed class AboutLinks
{
    [Authored]
    public string MoreGames { get; private set; } = "";

    [Authored]
    public string Website { get; private set; } = "";

    [Authored]
    public string Community { get; private set; } = "";

    [Authored]
    public string Terms { get; private set; } = "";

    [Authored]
    public string PrivacyPolicy { get; private set; } = "";

    [Authored]
    public string Licences { get; private set; } = "";
}
