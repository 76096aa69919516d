/*
 * Runs a real RateUsController against a simulated phone, with the test object itself as both the
 * window and the store of downloaded files. A test first adds packages, then calls Start, which
 * creates the phone, fills the cache and builds the controller. OpenPopup keeps the settings of
 * the latest window, from which Title reads the question and through which a test gives answers.
 * Downloads end only when FinishDownload calls the callback kept in _waiting.
 */
using System.IO.Compression;
using KivoChess.Content;
using KivoChess.Engine;
using KivoChess.Ui;
using static KivoChess.Offers.RateUsAnalytics;

namespace KivoChess.Offers.Tests;

/// <summary>
/// Tests the texts of the rating question, which can come from a downloaded pack, and the analytics for its answers.
/// </summary>
public sealed class RateUsControllerTests : IRateUsUiAdapter, IResourceFiles, IDisposable
{
    private const string Own = "Do you like the game?";
    private const string French = "Aimez-vous ce jeu ?";
    /// <summary>
    /// Start does not pass this id to the controller, so it must equal the one that the controller
    /// asks for by itself.
    /// </summary>
    private const string Texts = "rate_us_loc";
    /// <summary>
    /// Must match the link in the font settings that Start creates.
    /// </summary>
    private const string Fonts = "fonts_fr";
    private const string FontsFile =
        """<Data type="RichFontFile"><richFonts><Item style="Title3Bold" asset="fonts/bold" fontSize="19"/></richFonts></Data>""";
    /// <summary>
    /// Names fr.json as the file for French, so the package needs an entry with exactly that name.
    /// </summary>
    private const string TextsFile =
        """<Data type="LocalizationTextFiles"><filesList><Item languageCodeFull="fr" isDefault="true" file="fr.json">"""
        + """<languages><Item code="fr"/></languages></Item></filesList></Data>""";
    private const string Table = $$"""{"LocalizationList":[{"Key":"rate_us_title","Value":"{{French}}"}]}""";

    /// <summary>
    /// Zip files by resource id. Start caches those added before it; later ones reach the cache
    /// through FinishDownload.
    /// </summary>
    private readonly Dictionary<string, byte[]> _packages = [];
    /// <summary>
    /// Latest success callback for each requested resource. An entry stays after the download, so
    /// it shows that the resource was requested, not that it is still missing.
    /// </summary>
    private readonly Dictionary<string, Action<string>> _waiting = [];
    private readonly HashSet<string> _cachedResources = [];
    /// <summary>
    /// Set by Start, so every test must call Start, or Dispose fails on null.
    /// </summary>
    private Phone _phone = null!;
    private RateUsController _ratings = null!;
    private RateUsWindowSettings? _window;

    public void Dispose() => _phone.Dispose();

    /// <summary>
    /// The package has only French texts: "de-DE,fr" has to pass over German, and "fr-CA" has to
    /// match by language without its country.
    /// </summary>
    [Theory]
    [InlineData("en", Own)]
    [InlineData("de-DE,fr", French)]
    [InlineData("fr-CA", French)]
    public void The_question_is_in_a_language_of_the_player(string languages, string title)
    {
        AddPackage(Texts, ("texts.xml", TextsFile), ("fr.json", Table));
        AddPackage(Fonts, ("fonts.xml", FontsFile));
        Start(languages);
        Assert.Equal(title, Title());
    }

    [Fact]
    public void The_games_own_texts_are_used_until_texts_and_fonts_are_downloaded()
    {
        Start("fr", _ => { });
        // Read from the window instead of using the constant, which is the expected title for
        // English only.
        var own = Title();
        AddPackage(Texts, ("texts.xml", TextsFile), ("fr.json", Table));
        FinishDownload(Texts);
        // The texts alone change nothing yet, because French also needs its font package.
        Assert.Equal(own, Title());
        AddPackage(Fonts, ("fonts.xml", FontsFile));
        FinishDownload(Fonts);
        Assert.Equal(French, Title());
        // The game's other texts stay the same.
        Assert.NotEqual(French, LocalizationControllerBase.Instance!.GetValueByKey("rate_us_title"));
    }

    [Fact]
    public void A_damaged_package_is_reported_and_removed_from_the_cache()
    {
        // The zip file can be opened, but its document has another type than
        // LocalizationTextFiles, so the failure comes from reading the content.
        AddPackage(Texts, ("texts.xml", "<Data type=\"ThemesCatalog\"/>"));
        Start("fr");
        Assert.NotEqual(French, Title());
        Assert.Contains(_phone.TakeCalls(), line =>
            line.Contains(
                "\"reason\":\"read_exception\",\"message\":\"Failed to read RateUs localization file rate_us_loc\""
            )
        );
        // The damaged package was the only one cached, so an empty set means that it was
        // invalidated.
        Assert.Empty(_cachedResources);
    }

    [Fact]
    public void Nothing_is_downloaded_for_the_platforms_dialog()
    {
        // The setting must arrive before the controller is built, or the controller could already
        // have requested the texts.
        Start("fr", phone => phone.Configure(""" "rate_us_custom_ui":false """));
        Assert.Empty(_waiting);
        Assert.True(_ratings.ShowRateDialogForced(Placement.core));
        Assert.Null(_window);
        Assert.Equal("dialog", _phone.TakeCalls()[^1]);
        // Without the setting the custom window is used again, and this change alone must start
        // the download.
        _phone.Configure("");
        Assert.Contains(Texts, _waiting.Keys);
    }

    [Fact]
    public void Every_answer_is_reported_and_a_yes_opens_the_store()
    {
        Start("en");
        // Drops what was reported during the start, so the comparison below covers the answers
        // only.
        _phone.TakeCalls();
        Assert.True(_ratings.ShowRateDialog(Placement.core));
        _window!.OnNo(_window.Placement);
        // Opens a second window after the no, and OpenPopup replaces _window with its settings.
        Assert.True(_ratings.ShowRateDialog(Placement.dc));
        _window!.OnYes(_window.Placement);
        Assert.False(_ratings.ShowRateDialog(Placement.core));
        Assert.False(_ratings.ShowRateDialogForced(Placement.core));
        const string module = "\"module_ver\":\"1.6.1\"";
        // The order counts: the store opens before the yes is reported. Two requests are refused
        // after the yes, but only one rate_us_failed is expected.
        Assert.Equal(
            [
                $$"""rate_us_display {"game_number_complete":"0","type":"custom","placement":"core",{{module}},"reason":"planned"}""",
                $$"""rate_us_action {"game_number_complete":"0","type":"custom","action":"no","placement":"core",{{module}}}""",
                $$"""rate_us_display {"game_number_complete":"0","type":"custom","placement":"dc",{{module}},"reason":"planned"}""",
                $"store {_phone.World.Options.AppId}",
                $$"""rate_us_action {"game_number_complete":"0","type":"custom","action":"yes","placement":"dc",{{module}}}""",
                $$"""rate_us_failed {"game_number_complete":"0","reason":"[no_internet]","type":"custom","placement":"core",{{module}}}""",
            ],
            _phone.TakeCalls()
        );
    }

    void IRateUsUiAdapter.OpenPopup(RateUsWindowSettings settings) => _window = settings;

    void IRateUsUiAdapter.ClosePopup() { }

    bool IResourceFiles.IsResourceCached(string resourceId) => _cachedResources.Contains(resourceId);

    /// <summary>
    /// The result is true exactly when a path is set; for a resource that is not cached the path is
    /// null.
    /// </summary>
    bool IResourceFiles.GetResourcePath(string resourceId, out string? resourcePath) =>
        (resourcePath = _cachedResources.Contains(resourceId) ? PathOf(resourceId) : null) is not null;

    void IResourceFiles.InvalidateResource(string resourceId) => _cachedResources.Remove(resourceId);

    void IResourceFiles.GetResourcePathAsync(
        string resourceId,
        Action<string> onSuccess,
        Action onFailed,
        Action<string> onRetrySuccess,
        int priority
    )
    {
        // The callback is kept even if the resource is cached and it runs at once. The callbacks
        // for failure and retry are never used.
        _waiting[resourceId] = onSuccess;
        if (_cachedResources.Contains(resourceId))
            onSuccess(PathOf(resourceId));
    }

    private void Start(string languages, Action<Phone>? before = null)
    {
        // The phone comes first, because PathOf needs the files of the running world.
        _phone = new(languages);
        foreach (var resource in _packages.Keys)
            SaveToCache(resource);
        before?.Invoke(_phone);
        var assets = _phone.World.Assets;
        var detector = new LanguageDetector(_phone.Utils);
        var texts = new LocalizationTextFileProvider(
            detector,
            assets.Load<LocalizationRichFiles>("texts/languages"),
            null
        );
        texts.Initialize();
        var own = new LocalizationController(texts);
        own.Initialize();
        RichFontsControllerSettings fonts = new()
        {
            Fonts =
            [
                new()
                {
                    // Ties French to the font package; "en" and "de" have no entry here.
                    Languages = ["fr"],
                    IsDynamic = false,
                    KamsLink = Fonts,
                },
            ],
        };
        _ratings = new(
            new(),
            this,
            _phone.Settings,
            _phone.Config,
            _phone.Utils,
            this,
            detector,
            own,
            null,
            assets.Load<CultureInfoConfig>("texts/numbers"),
            fonts
        );
        // Before Initialize the controller must refuse to ask.
        Assert.False(_ratings.ShowRateDialog(Placement.core));
        _ratings.Initialize();
    }

    private string Title()
    {
        // Opens a new window for each call, so the title reflects the packages available at that
        // moment.
        Assert.True(_ratings.ShowRateDialogForced(Placement.core));
        return _window!.LocalizationFacade.CurrentController.GetValueByKey("rate_us_title");
    }

    private void AddPackage(string resource, params (string Name, string Content)[] files)
    {
        using var package = new MemoryStream();
        // The archive must be closed before ToArray, because it writes its directory of entries on
        // closing. Each entry is closed before the next one, as a new archive allows only one open
        // entry at a time.
        using (var zip = new ZipArchive(package, ZipArchiveMode.Create))
            foreach (var (name, content) in files)
                using (var entry = new StreamWriter(zip.CreateEntry(name).Open()))
                    entry.Write(content);
        _packages[resource] = package.ToArray();
    }

    private void FinishDownload(string resource)
    {
        // The file must exist before the callback, which receives its path. The lookup below
        // throws if the controller never requested the resource.
        SaveToCache(resource);
        _waiting[resource](PathOf(resource));
    }

    private void SaveToCache(string resource)
    {
        File.WriteAllBytes(PathOf(resource), _packages[resource]);
        _cachedResources.Add(resource);
    }

    private static string PathOf(string resource) => Path.Combine(World.Current.Files.Home, resource);
}
