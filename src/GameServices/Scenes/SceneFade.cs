using KivoChess.Engine;

namespace KivoChess.GameServices;

/// <summary>
/// Covers every change of scenes with a picture of the last screen, which dissolves into the new scene.
/// </summary>
public sealed class SceneFade : Component
{
    private const float Seconds = 0.13f;

    [Authored]
    private Afterimage _image = null!;
    private Routine? _hideRoutine;

    /// <summary>Whether the next screen is still covered, or not loaded yet.</summary>
    public bool IsCovering => _image.IsShown;

    public void Init()
    {
        SceneHelper.OnSceneLeavingEvent += OnSceneLeaving;
        SceneHelper.OnSceneLoadedEvent += OnSceneLoaded;
        Node.KeepAcrossScenes();
        _image.Hide();
    }

    /// <summary>Covers the screen with its current picture, so that the player does not see any changes.</summary>
    public void Show()
    {
        if (_image.IsShown && _hideRoutine is null)
            return;
        _hideRoutine?.Stop();
        _hideRoutine = null;
        _image.Capture();
    }

    /// <param name="onComplete">
    /// Called when only the new screen is visible, unless the player has already left it.
    /// </param>
    public void Hide(Action? onComplete = null)
    {
        _hideRoutine?.Stop();
        _hideRoutine = Start(Dissolve(onComplete));
    }

    /// <summary>Fades from the current picture of the screen to the changes that are made in this frame.</summary>
    public void CrossFade()
    {
        if (SceneHelper.IsSceneLoading)
            return; // the screen is already covered until the next scene is loaded
        Show();
        Hide();
    }

    private IEnumerator<Wait> Dissolve(Action? onComplete)
    {
        // Starts the animation one frame later. The first frame of a new scene takes long, and the animation would skip
        // this time.
        yield return Wait.NextFrame;
        if (_image.IsShown)
            _image.Dissolve(Seconds);
        yield return Wait.Until(() => !_image.IsShown);
        _hideRoutine = null;
        onComplete?.Invoke();
    }

    /// <summary>
    /// Covers the screen before the menu and the game. The first scenes follow each other without a fade.
    /// </summary>
    private void OnSceneLeaving(ProjectScenes next)
    {
        if (next is ProjectScenes.Menu or ProjectScenes.Game)
            Show();
    }

    /// <summary>
    /// Uncovers the menu. A game needs more frames to lay out its board, and calls <see cref="Hide"/> itself.
    /// </summary>
    private void OnSceneLoaded(ProjectScenes scene)
    {
        if (scene == ProjectScenes.Menu)
            Hide();
    }
}
