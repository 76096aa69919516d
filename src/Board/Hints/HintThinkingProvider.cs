/*
 * Places the thinking bubble at a fixed offset from the king's square and switches its node on and
 * off around the animations.
 */
using System.Numerics;
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>Shows above the opponent's king that the opponent is thinking.</summary>
public sealed class HintThinkingProvider : Component
{
    private static readonly Vector3 _offset = new(-0.105f, 0.135f, 0);

    [Authored]
    private HintThinking _thinkingHint = null!;

    public void ShowThinking(ChessSquare king)
    {
        _thinkingHint.Node.WorldPosition = BoardPlaces.Centre(king) + _offset;
        _thinkingHint.Node.Active = true;
        _thinkingHint.Show(playOnShow: true);
    }

    public void HideThinking()
    {
        // The node stays active until the fade-out completes, since deactivating it earlier would
        // cut the animation short.
        if (_thinkingHint.Node.Active)
            _thinkingHint.Hide(() => _thinkingHint.Node.Active = false);
    }
}
