using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Game;

/// <summary>A piece as the player sees it.</summary>
public sealed class KivoChessPiece : Component
{
    public void SetActive(bool active) => Node.Active = active;
    public void SetPosition(Vector3 position) => Node.WorldPosition = position;
}
