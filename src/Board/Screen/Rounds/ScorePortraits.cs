using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>
/// Moves the portraits on both sides of a score apart if it has more digits than usual. Belongs onto the digits, which
/// are as wide as their text.
/// </summary>
public sealed class ScorePortraits : Component, ISizeHook
{
    /// <summary>Units from the digits to the middle of a portrait: half a portrait with its ring, and a gap.</summary>
    private const float Space = 34 + 12;

    [Authored]
    private Box _player = null!;

    [Authored]
    private Box _bot = null!;

    /// <summary>The mark "+1" above the player's wins, or null if the screen has none.</summary>
    [Authored]
    private Box? _playerPoint;

    /// <summary>The mark "+1" above the computer's wins, or null if the screen has none.</summary>
    [Authored]
    private Box? _botPoint;

    private float _usualDistance;

    protected override void OnCreated() => _usualDistance = _bot.Offset.X;

    void ISizeHook.OnSizeChanged()
    {
        var distance = MathF.Max(Box.Size.X / 2 + Space, _usualDistance);
        SetX(_player, -distance);
        SetX(_bot, distance);
        if (distance == _usualDistance)
            return;
        SetX(_playerPoint, Node.Children[0].Position.X);
        SetX(_botPoint, Node.Children[^1].Position.X);

        static void SetX(Box? box, float x) => box?.Offset = box.Offset with { X = x };
    }
}
