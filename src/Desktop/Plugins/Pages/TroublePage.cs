namespace KivoChess.Desktop;

/// <summary>Shown instead of the splash screen if the game could not start.</summary>
internal static class TroublePage
{
    /// <param name="restartWithoutDamagedFiles">Starts the game again without the damaged files.</param>
    public static void Open(LocalDevice device, Action restartWithoutDamagedFiles)
    {
        var page = SystemPage.Open(device, "trouble");
        page.SetText("Safe/Page/Message/Text", device.Texts.Format("trouble_text", device.World.Files.Home));
        page.OnTap("Safe/Page/Answers/Fresh", restartWithoutDamagedFiles);
        page.OnTap("Safe/Page/Answers/Close", device.World.Quit);
    }
}
