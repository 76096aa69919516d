namespace KivoChess.GameServices;

/// <summary>Collects a picture of every screen, language by language, for those who check them or show them in a store.</summary>
public interface IIteratorProvider
{
    /// <summary>Without saving, the screens are only counted.</summary>
    void SetSaveScreens(bool on);

    void PrepareFullScreenSet();
    void OnStartLocale(string locale);
    void OnScreenChanged(string screenName);
    void OnFinished();
    bool ShouldAutoStart();
}
