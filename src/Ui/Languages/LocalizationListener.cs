/*
 * Passes the controller's language changes on as LocalizationChanged and answers queries directly
 * from its provider, so it holds no copy of the language that could become stale.
 */
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Gives windows and feature packages read-only access to the current language.</summary>
public class LocalizationListener : ILocalizationListener
{
    private readonly LocalizationControllerBase _controller;

    /// <summary>
    /// Needs Instance to be set first, which LocalizationController.Initialize does.
    /// </summary>
    public LocalizationListener()
        : this(
            LocalizationControllerBase.Instance
                ?? throw new InvalidOperationException("The localisation controller has not been created yet")
        ) { }

    public LocalizationListener(LocalizationControllerBase controller)
    {
        _controller = controller;
        // The lambda reads LocalizationChanged at each notification, so handlers added after
        // construction are called too.
        controller.OnLanguageChange += () =>
            World.Current.Log.Notify(LocalizationChanged, listener => listener(GetLanguageCode()));
    }

    public event LocalizationChangedDelegate? LocalizationChanged;

    public virtual string GetLanguageCode() => _controller.Provider.GetActualCode();

    public virtual string GetDefaultLanguageCode() => _controller.Provider.GetDefaultCode();

    public virtual bool IsArabic() => _controller.Provider.IsArabic();
}
