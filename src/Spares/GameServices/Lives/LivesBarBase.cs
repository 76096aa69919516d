using KivoChess.Engine;

namespace KivoChess.GameServices;

/// <summary>Shows how a player stands, as a row of equal signs.</summary>
public abstract class LivesBarBase : Component
{
    public virtual void SetCount(int count) { }
}
