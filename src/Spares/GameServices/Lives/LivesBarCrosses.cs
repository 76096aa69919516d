using KivoChess.Engine;

namespace KivoChess.GameServices;

/// <summary>Shows the number of errors. Each one turns a grey cross into a red one.</summary>
public sealed class LivesBarCrosses : LivesBarBase
{
    private const int CrossCount = 3;
    private const float RotationSeconds = 0.3f;

    /// <summary>Grey picture of each cross.</summary>
    [Authored]
    private Node[] _grays = [];

    /// <summary>Red picture of each cross, at the same place and in the same order as the grey ones.</summary>
    [Authored]
    private Node[] _reds = [];

    private readonly Tween?[] _animations = new Tween?[CrossCount];

    public override void SetCount(int count)
    {
        for (var i = 0; i < CrossCount; i++)
        {
            var red = _reds[i];
            if (i >= count)
            {
                _animations[i]?.Finish(); // otherwise the animation would show the red cross later
                red.Active = false;
            }
            else if (!red.Active && _animations[i] is not { Active: true })
            {
                _animations[i] = _grays[i]
                    .TurnBy(-360, RotationSeconds)
                    .Ease(Eases.InQuad)
                    .OnDone(() => red.Active = true);
            }
        }
    }
}
