/*
 * Defines the contract between consent logic and an app that draws the pages itself. The
 * implementing class raises ShowPage and ClosePage, and its methods take page events and supply
 * texts by key.
 */
namespace KivoChess.Native;

/// <summary>
/// Numbering starts at 1, so the default value 0 matches no named page.
/// </summary>
public enum ConsentPageId
{
    Terms = 1,
    TermsOptions = 2,
    AdsExperienceMain = 3,
    AdsExperienceIntermediate = 4,
    AdvertisingPreferences = 5,
}

public enum ConsentAction
{
    OPEN = 1,
    CLOSED = 2,
    POSITIVE = 100,
    OPTIONS = 101,
    NEGATIVE = 200,
    LINK_CLICK = 300,
}

/// <summary>
/// Values follow the order of the names, starting at 0. A key inserted at the top would move
/// TermsTitle from 0 to 1 and shift all later ones, which matters wherever the numbers are stored
/// or passed on.
/// </summary>
public enum ConsentKey
{
    TermsTitle,
    TermsMessageWithUrls,
    TermsAcceptButtonTitle,
    TermsOptionsMessageWithUrls,
    TermsOptionsCloseButtonTitle,
    AdsPreferencesScreenTitle,
    AdsPreferencesMessageWithUrls,
    AdsPreferencesNotesWithUrls,
    AdsPreferencesSaveButtonTitle,
    AdsPreferencesBackButtonTitle,
    AdsPreferencesPersonalizedAdsHint,
    AdsExperienceMainScreenTitle,
    AdsExperienceMainMessageWithUrls,
    AdsExperienceMainAcceptButtonTitle,
    AdsExperienceIntermediateScreenTitle,
    AdsExperienceIntermediateMessageWithUrls,
    AdsExperienceIntermediateBackButtonTitle,
    AdsExperienceIntermediateLearnMoreButtonTitle,
    AdsExperienceIntermediateAdsPreferencesButtonTitle,
}

/// <summary>
/// To be implemented by an app that shows its own consent pages. This game uses those of the native side.
/// </summary>
public interface IKivoConsentUiImplementation
{
    event Action<ConsentPageId>? ShowPage;
    event Action? ClosePage;

    void ConsentPageEvent(ConsentPageId page, ConsentAction action, string url, string toggleState);
    string GetTranslation(ConsentKey key);
    KivoTextWithLinks GetTextWithLinks(ConsentKey key);
    bool IsPreferencesPersonalized();
    void ScreenClosed(ConsentPageId page);
}
