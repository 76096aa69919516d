using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>How large postcards are, by device.</summary>
[PackSafe]
public sealed class PostcardScreenSettings
{
    public sealed class DeviceSetting
    {
        [Authored] public bool IsTablet;
        [Authored] public KivoScreenOrientation Orientation = KivoScreenOrientation.Everything;
        [Authored] public int PostcardSize = 314, ButtonsPositionPercent = 10;
    }

    [Authored] private List<DeviceSetting> _settings = [];

    /// <summary>The first that suits; null without any.</summary>
    public DeviceSetting? GetSettings(bool isTablet, KivoScreenOrientation orientation) =>
        _settings.Find(entry => entry.IsTablet == isTablet && (entry.Orientation & orientation) == orientation);
}

/// <summary>The colours of a square, by the difficulty of its level.</summary>
public sealed class PostcardLevelViewDifficultySetting
{
    [Authored] public int Difficulty;
    [Authored] public Color BackgroundColor, MainColor, ProgressBackgroundColor;
}

/// <summary>How the squares of a postcard look.</summary>
[PackSafe]
public sealed class PostcardLevelViewSettings
{
    [Authored] public System.Numerics.Vector2 IconUnlockedScale = new(1), IconInProgressScale = new(0.7f);

    /// <summary>The chosen square breathes: its icon shrinks to this part of itself and comes back.</summary>
    [Authored] public float SelectedAnimationScale = 0.8f, SelectedAnimationDuration = 0.6f;

    /// <summary>The difficulty whose colours the chosen square wears.</summary>
    [Authored] public int SelectedItemDifficult;
    [Authored] public List<PostcardLevelViewDifficultySetting> Difficulties = [];
}
