using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>
/// Asks once whether the game may keep records. They stay on this computer, but they are the player's. The answer can be
/// changed in the settings.
/// </summary>
internal sealed class ConsentPlugin(LocalDevice device, Records records, AnalyticsPlugin analytics, bool hasAds) : NativePlugin
{
    /// <summary>Those with a privacy law of their own, by the numbers that the game knows; 0 is everywhere else.</summary>
    private static readonly string[] _regions = ["", "EU", "US_CA"];

    private const int FramesToFirstScreen = 2;

    private SystemPage? _questionPage;
    private bool _isDeleting;

    public void ConsentInit()
    {
        records.ConsentChanged += SendConsent;
        if (records.IsAllowed is null) AskForConsent();
        else SendConsent();
    }

    /// <summary>Changes are always told.</summary>
    public static void SubscribeOnConsentChanges() { }
    public static void SubscribeOnDeleteUserData() { }

    public bool HasConsent() => records.IsAllowed ?? false;
    public int GetApplies() => Math.Max(0, Array.IndexOf(_regions, device.Settings.Text("region")));

    /// <summary>What is kept, and how to get rid of it: that is all there is to have a right to.</summary>
    public void ShowPrivacySettings() => ShowPrivacyPolicy();
    public void ShowPrivacyPreferences() => ShowRecordSettings();
    public void ShowPrivacyPolicy() => TextPage.Open(device, "privacy");
    public void ShowTerms() => TextPage.Open(device, "terms");
    public void ShowLicences() => TextPage.Open(device, "licences");

    public void SendEventWithConsentParams(string name) => analytics.AnalyticsSendEvent(name, ConsentJson);

    /// <summary>The game has forgotten the player; now the device does.</summary>
    public void DeleteUserDataFinished()
    {
        if (!_isDeleting) return;
        _isDeleting = false;
        records.Delete();
        device["euid"] = null;
    }

    /// <summary>Both answers look alike and stand together. There is no way round them, or the game would not know.</summary>
    private void AskForConsent()
    {
        var page = _questionPage = SystemPage.Open(device, "consent");
        page.Root.Find("Safe/Page/Greeting/Points/Play")!.Active = !hasAds;
        page.OnTap("Safe/Page/Answers/More", () => TextPage.Open(device, "privacy"));
        page.OnTap("Safe/Page/Answers/Yes", () => Allow(true));
        page.OnTap("Safe/Page/Answers/No", () => Allow(false));

        void Allow(bool allowed)
        {
            if (_questionPage == page) records.Allow(allowed);
        }
    }

    private void ShowRecordSettings()
    {
        const string list = "Safe/Page/List/";
        var allowed = HasConsent();
        SystemPage page = null!;
        page = SystemPage.Open(device, "records", back: Leave);
        ShowSwitch();
        page.OnTap(list + "Choice/Keep", () => { allowed = !allowed; ShowSwitch(); });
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

        // Whichever way the player leaves, the switch counts as he left it. Not sooner: switched off, it deletes all notes.
        void Decide()
        {
            if (allowed != HasConsent()) records.Allow(allowed);
        }

        void ShowSwitch()
        {
            page.Part<Image>(list + "Choice/Keep/Switch").Color = SystemPage.GetThemedColor(allowed ? "#2E86ED" : "#D3DAE3", device.World.SystemSettings.Dark);
            page.Part<Image>(list + "Choice/Keep/Switch/Knob").Box.Offset = new(allowed ? 35.5f : 15.5f, 0);
        }

        void AskIfSure(bool asks) => (page.Root.Find(list + "Pages/Delete")!.Active, page.Root.Find(list + "Pages/Sure")!.Active) = (!asks, asks);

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
