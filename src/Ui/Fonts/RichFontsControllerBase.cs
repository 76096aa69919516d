using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Gives labels the font of their text style in the active language.</summary>
public abstract class RichFontsControllerBase
{
    private sealed class SharedState
    {
        public RichFontsControllerBase? Controller;
    }

    /// <summary>What labels ask; null until the game has set it up.</summary>
    public static RichFontsControllerBase? Instance
    {
        get => World.Current.Shared<SharedState>().Controller;
        set => World.Current.Shared<SharedState>().Controller = value;
    }

    /// <summary>The language has other fonts now, or better ones have arrived.</summary>
    public event Action? FontsUpdated;

    /// <summary>Null where labels should keep the font they have.</summary>
    public abstract IRichFont? GetFont(ProjectFontStyle style);

    public virtual void InvokeFontsUpdated() => World.Current.Log.Notify(FontsUpdated, static listener => listener());
}
