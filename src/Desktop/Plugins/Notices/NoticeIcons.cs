using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>Saves the icons of notifications as files for the desktop.</summary>
internal sealed class NoticeIcons(LocalDevice device)
{
    private const int Pixels = 96;

    /// <summary>
    /// Size of the game's white icons, which are drawn on a coloured disc. A larger picture has its own colours, and
    /// covers the disc.
    /// </summary>
    private const float IconGrid = 24;
    private const string DefaultIcon = "calendar";

    /// <summary>
    /// Returns the name of the icon, or of a default one if the game has no such icon yet. Some icons are downloaded
    /// later.
    /// </summary>
    private static string NameOf(World world, string? icon) =>
        world.Assets.Shipped.Names.Contains($"icons/{icon}") ? icon! : DefaultIcon;

    public string PathOf(string? icon) => Path.Combine(device.Folder, $"notice-{NameOf(device.World, icon)}.png");

    public void SaveFile(string? icon)
    {
        var path = PathOf(icon);
        if (device.World.Files.Exists(path))
            return;
        var notice = device.World.Assets.Load<Node>("device/notice-icon").Copy();
        var picture = device.World.Assets.Load<Picture>($"icons/{NameOf(device.World, icon)}");
        var place = notice.Find(picture.Size.X > IconGrid ? "Disc/Whole" : "Disc/Icon")!;
        place.Get<Image>()!.Picture = picture;
        place.Active = true;
        device.World.LayOutNow();
        using var disc = device.World.Renderer.TakePicture(notice.Find("Disc")!, Pixels, Pixels);
        notice.Destroy();
        device.World.Files.WriteSoon(path, disc.ToPng());
    }
}
