using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Returns the font for a text style in the active language.</summary>
public abstract class RichFontsControllerBase
{
    private sealed class SharedState
    {
        public RichFontsControllerBase? Controller;
    }

    /// <summary>Controller that labels use, or null until the game has set it.</summary>
    public static RichFontsControllerBase? Instance
    {
        get => World.Current.Shared<SharedState>().Controller;
        set => World.Current.Shared<SharedState>().Controller = value;
    }

    /// <summary>Raised when labels have to read their font again, after a change of language or a download.</summary>
    public event Action? FontsUpdated;

    /// <summary>Returns the font, or null if a label should keep its current font.</summary>
    public abstract IRichFont? GetFont(ProjectFontStyle style);

    public virtual void InvokeFontsUpdated() => World.Current.Log.Notify(FontsUpdated, static listener => listener());
}
