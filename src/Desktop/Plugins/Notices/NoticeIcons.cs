using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>A notice's icon as the game shows it, also as a file for the desktop, which shows notices when the game is closed.</summary>
internal sealed class NoticeIcons(LocalDevice device)
{
    private const int Pixels = 96;
    private const string Usual = "calendar", Plate = "Safe/Page/Toast/Plate/Disc";

    /// <summary>Features name icons that their packs may not have brought yet.</summary>
    public static string NameOf(World world, string? icon) => world.Assets.Shipped.Names.Contains($"icons/{icon}") ? icon! : Usual;

    public string FileOf(string? icon) => Path.Combine(device.Folder, $"notice-{NameOf(device.World, icon)}.png");

    public static void Show(Node notice, World world, string? icon) =>
        notice.Find(Plate + "/Icon")!.Get<Image>()!.Picture = world.Assets.Load<Picture>($"icons/{NameOf(world, icon)}");

    public void Keep(string? icon)
    {
        var path = FileOf(icon);
        if (device.World.Files.Exists(path)) return;
        var notice = device.World.Assets.Load<Node>("device/notice").Copy();
        Show(notice, device.World, icon);
        device.World.LayOutNow();
        using var picture = device.World.Renderer.Shoot(notice.Find(Plate)!, Pixels, Pixels);
        notice.Destroy();
        device.World.Files.WriteSoon(path, picture.ToPng());
    }
}
