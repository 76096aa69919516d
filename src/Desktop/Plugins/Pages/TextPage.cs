using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>A page with text and a back button.</summary>
internal static class TextPage
{
    /// <param name="name">
    /// Prefix of the keys "name_title" and "name_text". If a part of the text has two lines, the first one is its
    /// heading.
    /// </param>
    public static void Open(LocalDevice device, string name)
    {
        var page = OpenTemplate(device, "page");
        page.SetText("Safe/Page/Header/Title", device.Texts[$"{name}_title"]);

        var first = page.Part<Stack>("Safe/Page/View/Sheet/Card/Part");
        foreach (var part in device.Texts.Format($"{name}_text", device.World.Files.Home).Split("\n\n"))
        {
            var shown = first.Copy(first.Node.Parent).Node;
            var lines = part.Split('\n', 2);
            shown.Find("Title")!.Active = lines.Length > 1;
            page.SetText(shown.Find("Title")!.Get<Label>()!, lines[0]);
            page.SetText(shown.Find("Text")!.Get<Label>()!, lines[^1]);
        }
        first.Node.Destroy();
    }

    /// <summary>Opens the page with the help, whose template already contains all texts and pictures.</summary>
    public static void OpenHelp(LocalDevice device) => OpenTemplate(device, "help");

    private static SystemPage OpenTemplate(LocalDevice device, string template)
    {
        SystemPage page = null!;
        page = SystemPage.Open(device, template, back: () => page.Close());
        page.OnTap("Safe/Page/Header/Back", page.Close);
        return page;
    }
}
