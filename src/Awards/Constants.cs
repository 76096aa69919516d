namespace KivoChess.Awards;

/// <summary>Names for saved files and settings, and for requests.</summary>
public static class Constants
{
    public const string PackageId = "com.kivolane.awards";

    /// <summary>Name of the package, and of the folder with the cached pictures.</summary>
    public const string PackageShortName = "awards";
    public const string ModuleSaveFileName = "ModuleData";
    public const string SavedCatalogFileName = "Catalog";

    public const string DataKey = "AwardsManager.Data";
    public const string SavedCatalogEtagKey = "Awards.CatalogEtag";
    public const string SavedUserAwardsTimestampKey = "Awards.UserAwardsTimestamp";

    public const string DcMonth = "dc_month";
    public const string DcYear = "dc_year";

    /// <summary>Version of this package, for reports. Saved data with this version needs no migration.</summary>
    public const string VersionStr = "2.0.4";
    public static Version Version160 { get; } = new(1, 6, 0);
    public static Version Version200 { get; } = new(2, 0, 0);

    public const string AwardMetaCall = "awards";
    public const string MigrateCall = "migrate";
    public const string EaidHeader = "x-kivo-eaid";
    public const string EuidHeader = "x-kivo-euid";
    public const string EtagHeader = "x-kivo-etag";
    public const string FromHeader = "x-kivo-from";
    public const string LanguageHeader = "accept-language";
    public const string IfNoneMatchHeader = "If-None-Match";
    public const string UserAgentHeader = "user-agent";
    public const int NotModified = 304;
}
