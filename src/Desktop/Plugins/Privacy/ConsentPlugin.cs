using KivoChess.Engine;
using KivoChess.GameServices;

namespace KivoChess.Desktop;

/// <summary>
/// Asks once whether the game may keep records. They stay on this computer, but they are about the player. He can
/// change his answer in the settings.
/// </summary>
internal sealed class ConsentPlugin(LocalDevice device, UsageRecords records, AnalyticsPlugin analytics, bool hasAds)
    : NativePlugin
{
    /// <summary>
    /// Regions with their own privacy laws. The index is the number that the game uses for the region, and 0 is for all
    /// others.
    /// </summary>
    private static readonly string[] _regions = ["", "EU", "US_CA"];

    private const int FramesToFirstScreen = 2;

    private SystemPage? _questionPage;
    private bool _isDeleting;

    public void ConsentInit()
    {
        records.ConsentChanged += SendConsent;
        if (records.IsAllowed is null)
            AskForConsent();
        else
            SendConsent();
    }

    /// <summary>Nothing to do, because every change is reported anyway.</summary>
    public static void SubscribeOnConsentChanges() { }

    public static void SubscribeOnDeleteUserData() { }

    public bool HasConsent() => records.IsAllowed ?? false;

    public int GetApplies() => Math.Max(0, Array.IndexOf(_regions, device.Settings.Text("region")));

    /// <summary>
    /// Shows the privacy policy. It explains which records there are and how to delete them, and there are no further
    /// settings.
    /// </summary>
    public void ShowPrivacySettings() => ShowPrivacyPolicy();

    public void ShowPrivacyPreferences() => ShowRecordSettings();

    public void ShowPrivacyPolicy() => TextPage.Open(device, "privacy");

    public void ShowTerms() => TextPage.Open(device, "terms");

    public void ShowLicences() => TextPage.Open(device, "licences");

    public void SendEventWithConsentParams(string name) => analytics.AnalyticsSendEvent(name, ConsentJson);

    /// <summary>Deletes the device's data about the player. Called when the game has deleted its own.</summary>
    public void DeleteUserDataFinished()
    {
        if (!_isDeleting)
            return;
        _isDeleting = false;
        records.Delete();
        device["euid"] = null;
    }

    /// <summary>
    /// Opens a page with the question. Both answers look the same, and the page cannot be closed without an answer.
    /// </summary>
    private void AskForConsent()
    {
        var page = _questionPage = SystemPage.Open(device, "consent");
        page.Root.Find("Safe/Page/Greeting/Points/Play")!.Active = !hasAds;
        page.Root.GetBelow<HeroSheet>()?.LayOut(); // the picture ends where the sheet with these texts begins
        page.OnTap("Safe/Page/Answers/More", () => TextPage.Open(device, "privacy"));
        page.OnTap("Safe/Page/Answers/Yes", () => Allow(true));
        page.OnTap("Safe/Page/Answers/No", () => Allow(false));

        void Allow(bool allowed)
        {
            if (_questionPage == page)
                records.Allow(allowed);
        }
    }

    private void ShowRecordSettings()
    {
        const string list = "Safe/Page/List/";
        var allowed = HasConsent();
        SystemPage page = null!;
        page = SystemPage.Open(device, "records", back: Leave);
        ShowSwitch();
        page.OnTap(list + "Choice/Keep", () =>
        {
            allowed = !allowed;
            ShowSwitch();
        });
        page.OnTap(list + "Pages/Privacy", ShowPrivacyPolicy);
        page.OnTap(list + "Pages/Delete", () => AskIfSure(!_isDeleting));
        page.OnTap(list + "Pages/Sure", Delete);
        page.OnTap("Safe/Page/Header/Back", Leave);
        page.OnTap("Safe/Page/Save", Leave);
        device.Events.Ended += Decide;

        void Leave()
        {
            device.Events.Ended -= Decide;
            page.Close();
            Decide();
        }

        // Saves the setting when the page closes in any way. It is not saved earlier, because switching it off deletes
        // all records.
        void Decide()
        {
            if (allowed != HasConsent())
                records.Allow(allowed);
        }

        void ShowSwitch()
        {
            page.Part<Image>(list + "Choice/Keep/Switch").Color = SystemPage.GetThemedColor(
                allowed ? "#2E86ED" : "#D3DAE3",
                device.World.SystemSettings.Dark
            );
            page.Part<Image>(list + "Choice/Keep/Switch/Knob").Box.Offset = new(allowed ? 35.5f : 15.5f, 0);
        }

        void AskIfSure(bool asks)
        {
            page.Root.Find(list + "Pages/Delete")!.Active = !asks;
            page.Root.Find(list + "Pages/Sure")!.Active = asks;
        }

        void Delete()
        {
            AskIfSure(false);
            page.SetText(list + "Pages/Delete/Text", device.Texts["records_deleted"]);
            _isDeleting = true;
            Send("EDeleteUserData", "{}");
        }
    }

    private string ConsentJson => HasConsent() ? """{"consent":true}""" : """{"consent":false}""";

    private void SendConsent()
    {
        _questionPage?.Close(FramesToFirstScreen);
        _questionPage = null;
        Send("EConsent", ConsentJson);
    }
}
