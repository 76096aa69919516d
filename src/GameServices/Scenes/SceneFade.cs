using KivoChess.Engine;

namespace KivoChess.GameServices;

/// <summary>Covers every change of scenes with what the player saw last, and lets that dissolve into the new scene.</summary>
public sealed class SceneFade : Component
{
    private const float Seconds = 0.13f;

    [Authored] private Afterimage _image = null!;
    private Routine? _hideRoutine;

    /// <summary>Another screen is on its way, or not there alone yet.</summary>
    public bool IsCovering => _image.IsShown;

    public void Init()
    {
        SceneHelper.OnSceneLeavingEvent += OnSceneLeaving;
        SceneHelper.OnSceneLoadedEvent += OnSceneLoaded;
        Node.KeepAcrossScenes();
        _image.Hide();
    }

    /// <summary>Nothing seems to happen from now on, whatever comes and goes.</summary>
    public void Show()
    {
        if (_image.IsShown && _hideRoutine is null) return;
        _hideRoutine?.Stop();
        _hideRoutine = null;
        _image.Capture();
    }

    /// <param name="onComplete">Called when the new screen is there alone, unless the player has left it already.</param>
    public void Hide(Action? onComplete = null)
    {
        _hideRoutine?.Stop();
        _hideRoutine = Start(Dissolve(onComplete));
    }

    /// <summary>The player sees all that changes in this frame dissolve into what it leaves.</summary>
    public void CrossFade()
    {
        if (SceneHelper.IsSceneLoading) return;     // what comes is covered already, and not there yet
        Show();
        Hide();
    }

    private IEnumerator<Wait> Dissolve(Action? onComplete)
    {
        // Building and first drawing a scene takes long. A movement that had begun by then would jump over that time.
        yield return Wait.NextFrame;
        if (_image.IsShown) _image.Dissolve(Seconds);
        yield return Wait.Until(() => !_image.IsShown);
        _hideRoutine = null;
        onComplete?.Invoke();
    }

    /// <summary>The scenes before the menu follow each other by themselves.</summary>
    private void OnSceneLeaving(ProjectScenes next)
    {
        if (next is ProjectScenes.Menu or ProjectScenes.Game) Show();
    }

    /// <summary>A game needs some frames more until the board has its place, and says itself when it can be seen.</summary>
    private void OnSceneLoaded(ProjectScenes scene)
    {
        if (scene == ProjectScenes.Menu) Hide();
    }
}
