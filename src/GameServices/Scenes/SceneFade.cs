using KivoChess.Engine;

namespace KivoChess.GameServices;

/// <summary>Covers everything while one scene goes and the next one comes.</summary>
public sealed class SceneFade : Component
{
    [Authored] private Node _image = null!;

    public void Init()
    {
        SceneHelper.OnSceneLoadedEvent += OnSceneLoaded;
        Node.KeepAcrossScenes();
        Hide();
    }

    /// <summary>Another scene is on its way.</summary>
    public bool Covers => _image.Active;

    public void Show() => _image.Active = true;
    public void Hide() => _image.Active = false;

    private void OnSceneLoaded(ProjectScenes scene)
    {
        if (scene is ProjectScenes.Menu or ProjectScenes.Game) Hide();
    }
}
