namespace KivoChess.GameServices;

/// <summary>Collects screenshots of all screens in each language, for tests or for a store page.</summary>
public interface IIteratorProvider
{
    /// <summary>Sets whether screenshots are saved. If not, the screens are only counted.</summary>
    void SetSaveScreens(bool on);

    void PrepareFullScreenSet();
    void OnStartLocale(string locale);
    void OnScreenChanged(string screenName);
    void OnFinished();
    bool ShouldAutoStart();
}
