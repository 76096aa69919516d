/*
 * Supplies the player, app and device values that ManifestHeaders in ResourcesProvider copies into
 * request headers. Language and screen size are read again at each access, so a change reaches the
 * next request, while the memory size is taken once at construction.
 */
using System.Globalization;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;

namespace KivoChess.Content;

/// <summary>Data about player, app and device for requests to the content service.</summary>
public interface IRequestsHeadersProvider
{
    string EAID { get; }
    string EUID { get; }

    /// <summary>Memory of the device in megabytes.</summary>
    int RAM { get; }
    string Platform { get; }
    string AppVersion { get; }
    string ScreenResolution { get; }
    string Locale { get; }
    string Status { get; }
}

/// <summary>Edition of the content that the service should return.</summary>
public enum StatusEnum
{
    unpublished = 0,
    published = 1,
    draft = 2,
    testing = 3,
}

public sealed class DefaultRequestsHeadersProvider(
    IKivoAppController appController,
    ILocalizationListener localizationListener
) : IRequestsHeadersProvider
{
    private const int Megabyte = 1024 * 1024;

    public string EAID => appController.Eaid;
    public string EUID => appController.Euid;
    /// <summary>
    /// Whole megabytes, with the remainder dropped: 4,294,967,296 bytes give 4096.
    /// </summary>
    public int RAM { get; } = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / Megabyte);
    public string Platform => "android";
    public string AppVersion => World.Current.Options.AppVersion;
    /// <summary>
    /// Width before height without decimals, such as 1080x2400. The invariant culture keeps the
    /// digits independent of the player's language.
    /// </summary>
    public string ScreenResolution =>
        string.Create(
            CultureInfo.InvariantCulture,
            $"{World.Current.Screen.Pixels.X:0}x{World.Current.Screen.Pixels.Y:0}"
        );
    public string Locale => localizationListener.GetLanguageCode();
    public string Status => nameof(StatusEnum.published);
}
