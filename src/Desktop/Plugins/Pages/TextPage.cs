namespace KivoChess.Desktop;

/// <summary>A page to read, with a way back.</summary>
internal static class TextPage
{
    /// <param name="name">As in the texts "name_title" and "name_text".</param>
    public static void Open(LocalDevice device, string name)
    {
        SystemPage page = null!;
        page = SystemPage.Open(device, "page", back: () => page.Close());
        page.Part<Engine.Label>("Safe/Page/Header/Title").Text = device.Texts[$"{name}_title"];
        page.Part<Engine.Label>("Safe/Page/View/Sheet/Text").Text = device.Texts.Format($"{name}_text", device.World.Files.Home);
        page.OnTap("Safe/Page/Header/Back", page.Close);
    }
}
