using KivoChess.Engine;

namespace KivoChess.GameServices;

/// <summary>Shows the player's lives or errors as a row of equal icons.</summary>
public abstract class LivesBarBase : Component
{
    public virtual void SetCount(int count) { }
}
