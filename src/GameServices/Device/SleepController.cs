using KivoChess.Engine;
using KivoChess.Native;

namespace KivoChess.GameServices;

/// <summary>
/// Reads from the configuration how long a player can be away before the game should return to the menu. Only provides
/// this value, and never returns to the menu by itself.
/// </summary>
public sealed class SleepController : Component
{
    private const string TimeoutConfigKey = "main_menu_timeout";
    private const int DefaultTimeout = 900;

    private readonly IConfigController _configController = Service<IConfigController>();
    private readonly IKivoAppController _appController = Service<IKivoAppController>();

    public TimeSpan Timeout => TimeSpan.FromSeconds(_configController.GetConfigValue(TimeoutConfigKey, DefaultTimeout));

    protected override void OnCreated() => _appController.AppStateChanged += OnAppStateChanged;

    protected override void OnDestroyed() => _appController.AppStateChanged -= OnAppStateChanged;

    private void OnAppStateChanged(KivoAppState state) { }
}
