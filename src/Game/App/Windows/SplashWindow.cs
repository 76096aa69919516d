using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>Shows the logo while the game starts.</summary>
public sealed class SplashWindowController : AbstractWindowController<SplashWindowView>
{
    private readonly IKivoAbController _abController = Service<IKivoAbController>();
    private readonly IKivoUtils _kivoUtils = Service<IKivoUtils>();

    public override string ScreenId => Constants.ScreenId.Splash;

    protected override void OnInit()
    {
        if (IsStatusBar)
            _kivoUtils.ShowStatusBar();
        else
            _kivoUtils.HideStatusBar();
        _view.StartAnimation(LoadLogic);
    }

    protected override void OnSubscribe() { }

    private void LoadLogic()
    {
        if (_abController.IsInitialized)
            LoadScene(_abController);
        else
            _abController.Initialized += LoadScene;
    }

    /// <summary>Starts the tutorial for new players, and opens the menu for all others.</summary>
    private void LoadScene(IEInitialize started)
    {
        _abController.Initialized -= LoadScene;
        if (StartFailure.HasFailed)
            return;
        if (Service<TutorialDataProvider>().TutorialCompleted)
            SceneHelper.LoadSceneAsync(
                ProjectScenes.Menu,
                _view.EnabledDeeplink ? DeepLinkHelper.ProcessDeepLink : null
            );
        else
            Service<GameModeController>().RequestGameStart(new DefaultGameData(GameMode.Tutorial));
    }
}

public sealed class SplashWindowView : AbstractWindowView, IFrameHook
{
    private const float StartScale = 1.35f;

    /// <summary>
    /// Opacity of the logo before its animation. The player cannot see it, but a logo that is fully transparent would
    /// not be loaded in advance.
    /// </summary>
    private const float StartOpacity = 1 / 255f;

    /// <summary>Number of frames before the animation starts, because the first frames take long.</summary>
    private const int FramesBeforeAnimation = 3;

    /// <summary>The animation pauses in frames that take longer than this. Otherwise the logo would jump.</summary>
    private const float MaxFrameSeconds = 0.04f;

    /// <summary>
    /// Number of frames in which the animation may pause. On slow devices it would never end otherwise.
    /// </summary>
    private const int MaxLongFrames = 10;

    private const float IconStartDuration = 0.6f;
    private const float MinIconStartDuration = 0.4f;
    private const float IconFadeOutDuration = 0.3f;

    [Authored]
    private Group _iconParent = null!;

    [Authored]
    private bool _enableAnimation = true;
    private Tween? _animation;
    private int _longFrameCount;

    [Authored]
    public bool EnabledDeeplink { get; private set; } = true;

    public void StartAnimation(Action onComplete)
    {
        if (!_enableAnimation)
        {
            onComplete();
            return;
        }
        _iconParent.Opacity = StartOpacity;
        var begun = World.Clock.RealNow;
        Deferred.DoInFrames(FramesBeforeAnimation, () =>
        {
            // A slow start shortens the animation, so that the menu does not appear even later.
            if (Alive)
                Play(
                    MathF.Max(IconStartDuration - (float)(World.Clock.RealNow - begun), MinIconStartDuration),
                    onComplete
                );
        });
    }

    private void Play(float startDuration, Action onComplete) =>
        _animation = new Sequence()
            .Then(_iconParent.FadeTo(1, startDuration).From(StartOpacity).Ease(AnimationUtils.DefaultCurve))
            .With(_iconParent.Node.ScaleTo(1, startDuration).From(StartScale).Ease(AnimationUtils.DefaultCurve))
            .Then(_iconParent.FadeTo(0, IconFadeOutDuration).Ease(AnimationUtils.DefaultCurve))
            .OnDone(onComplete)
            .EndWith(Node);

    void IFrameHook.OnFrame()
    {
        if (_animation is null)
            return;
        if (World.Clock.RealDelta > MaxFrameSeconds && _longFrameCount++ < MaxLongFrames)
            _animation.Pause();
        else
            _animation.Resume();
    }

    protected override void OnUnsubscribe() { }

    protected override void OnDestroyed()
    {
        _animation?.Stop();
        base.OnDestroyed();
    }
}
