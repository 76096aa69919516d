using System.Globalization;
using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>
/// Replaces the help desk by pages in the game. There are no real messages, but the settings can contain a number of
/// unread ones.
/// </summary>
internal sealed class ZendeskPlugin(LocalDevice device) : NativePlugin
{
    public static void Initialize() { }

    /// <param name="fields">Information about the player for a real help desk. Not used here.</param>
    public void ShowHelpCenter(string? fields) => TextPage.OpenHelp(device);

    public void ShowUserTickets(string? fields) => TextPage.Open(device, "messages");

    public void CheckTickets() =>
        Send(
            "ETicketsCountUpdated",
            device.Settings.Number("unread_messages").ToString("0", CultureInfo.InvariantCulture)
        );
}
