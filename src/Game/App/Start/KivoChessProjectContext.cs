using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Formats;
using KivoChess.Native;

namespace KivoChess.Game;

/// <summary>
/// Creates the services of the whole app in three steps: at the start, after the player's answer about consent, and
/// when the player's test groups are known. The order matters, because constructors look up earlier services.
/// </summary>
public sealed partial class KivoChessProjectContext : ProjectContext
{
    [Authored]
    private Asset<SceneFade> _sceneFade;

    [Authored]
    private Asset<ConfigsHolder> _configs;

    private KivoAppController _appController = null!;
    private SceneFade _fade = null!;
    private KivoUtils _kivoUtils = null!;
    private KivoZendesk _zendesk = null!;
    private InputLocker _inputLocker = null!;
    private DifficultyProvider _difficultyProvider = null!;
    private KivoChessBinaryFileDataProvider _saves = null!;

    protected override void InitContainer()
    {
        // Loads the JSON library now. Its first use takes longer than a frame and would interrupt the splash's
        // animation.
        World.RegisterTask(Task.Run(static () => new GeneralJsonProvider().FromJson<Dictionary<string, string>>("{}")));
        KivoLaneAnalytics.OnBeforeSplashScreen();
        KivoSerializer.ExceptionReporter = KivoCrashlytics.LogException;
        World.Screen.RotationAllowed = ScreenUtils.IsTablet;
        Bind<IKivoAppController>(_appController = new());
        _fade = _sceneFade.Value.Copy();
        _fade.Init();
        Bind(_fade);
        Bind(_kivoUtils = new());
        Bind<IKivoUtils>(_kivoUtils);
        AddCallback<IKivoUtils>(static utils =>
        {
            utils.StatusBar = StatusBarStyle.Dark;
            utils.ShowStatusBar();
        });
        Bind(_zendesk = new());
        Bind<IKivoAbController>(new TemplateAbController());
        AddCallback<IKivoAbController>(OnAllAbTestsStarted);
        _appController.ConsentAccepted += OnGdprAccepted;
        Bind(new CompositeDisposable());
        Bind(_inputLocker = new());
        Bind(_configs.Value);
        Bind(_difficultyProvider = new());
        Bind<IDataProvider>(_saves = new(ApplicationUtils.SaveDirectory, new KivoChessSerializer()));
        Bind(this);
    }
}
