namespace KivoChess.Desktop;

/// <summary>Takes the place of the splash when the game could not start.</summary>
internal static class TroublePage
{
    /// <param name="startFresh">Starts once more, without what is in the way.</param>
    public static void Open(LocalDevice device, Action startFresh)
    {
        var page = SystemPage.Open(device, "trouble");
        page.SetText("Safe/Page/Message/Text", device.Texts.Format("trouble_text", device.World.Files.Home));
        page.OnTap("Safe/Page/Answers/Fresh", startFresh);
        page.OnTap("Safe/Page/Answers/Close", device.World.Quit);
    }
}
