using System.Globalization;
using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>The help desk is a page in the game. Nobody sits behind it, so there are no messages, unless the settings say so.</summary>
internal sealed class ZendeskPlugin(LocalDevice device) : NativePlugin
{
    public static void Initialize() { }

    /// <param name="fields">What a real help desk would want to know about the player.</param>
    public void ShowHelpCenter(string? fields) => TextPage.Open(device, "help");
    public void ShowUserTickets(string? fields) => TextPage.Open(device, "messages");

    public void CheckTickets() =>
        Send("ETicketsCountUpdated", device.Settings.Number("unread_messages").ToString("0", CultureInfo.InvariantCulture));
}
