using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>Sizes of the postcards by device and orientation.</summary>
[PackSafe]
public sealed class PostcardScreenSettings
{
    public sealed class DeviceSetting
    {
        [Authored]
        public bool IsTablet;

        [Authored]
        public KivoScreenOrientation Orientation = KivoScreenOrientation.Everything;

        [Authored]
        public int PostcardSize = 314;

        [Authored]
        public int ButtonsPositionPercent = 10;
    }

    [Authored]
    private List<DeviceSetting> _settings = [];

    /// <summary>Returns the first matching entry, or null if there is none.</summary>
    public DeviceSetting? GetSettings(bool isTablet, KivoScreenOrientation orientation) =>
        _settings.Find(entry => entry.IsTablet == isTablet && (entry.Orientation & orientation) == orientation);
}

/// <summary>Colours of the levels on a postcard, for one difficulty. Each level is a square of the postcard.</summary>
public sealed class PostcardLevelViewDifficultySetting
{
    [Authored]
    public int Difficulty;

    [Authored]
    public Color BackgroundColor;

    [Authored]
    public Color MainColor;

    [Authored]
    public Color ProgressBackgroundColor;
}

/// <summary>Appearance of a postcard's squares.</summary>
[PackSafe]
public sealed class PostcardLevelViewSettings
{
    [Authored]
    public System.Numerics.Vector2 IconUnlockedScale = new(1);

    [Authored]
    public System.Numerics.Vector2 IconInProgressScale = new(0.7f);

    /// <summary>Smallest scale of the selected square's icon while it pulses.</summary>
    [Authored]
    public float SelectedAnimationScale = 0.8f;

    /// <summary>Seconds until the icon has its smallest scale.</summary>
    [Authored]
    public float SelectedAnimationDuration = 0.6f;

    /// <summary>The difficulty whose colours the selected square uses.</summary>
    [Authored]
    public int SelectedItemDifficult;

    [Authored]
    public List<PostcardLevelViewDifficultySetting> Difficulties = [];
}
