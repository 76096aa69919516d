/*
 * Places a frame over a box and fades it in or out. Init sets position and width, and Show and
 * Hide then change only the sprite's alpha and whether its node is active. Both go through Fade,
 * which keeps the latest tween in a shared field.
 */
using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>Frame that is shown around the board on a result screen.</summary>
public interface IWinGameField
{
    /// <summary>Fits the frame to this box.</summary>
    void Init(Box fieldParent);
    void Show(bool playAnimation);
    void Hide(bool playAnimation);
}

public sealed class TemplateWinGameField : Component, IWinGameField
{
    private const float FadeAnimationDuration = 0.1f;

    [Authored]
    private Sprite _frame = null!;
    private Tween? _fade;

    public void Init(Box fieldParent)
    {
        SetStartGameFieldPosition(
            new(Vector2.Transform(fieldParent.Rect.Center, fieldParent.ToWorld), fieldParent.WorldDepth)
        );
        SetStartGameFieldSize(fieldParent);
    }

    public void SetStartGameFieldPosition(Vector3 position) => Node.WorldPosition = position;

    /// <summary>
    /// Multiplies the present scale by the ratio of both world widths: a frame 200 wide in a box
    /// 300 wide grows by 1.5, and a second call then multiplies by 1. Height follows the width.
    /// </summary>
    public void SetStartGameFieldSize(Box fieldParent) =>
        Node.Scale *= GetWorldWidth(fieldParent, fieldParent.Rect) / GetWorldWidth(_frame.Node, _frame.Area);

    public void SetSpriteInGameField(Picture frame) => _frame.Picture = frame;

    public void Show(bool playAnimation)
    {
        _frame.Node.Active = true;
        Fade(0, 1, playAnimation);
    }

    public void Hide(bool playAnimation) => Fade(1, 0, playAnimation).OnDone(() => _frame.Node.Active = false);

    private Tween Fade(float from, float to, bool playAnimation)
    {
        // Otherwise two tweens would change the alpha at once.
        _fade?.Stop();
        _frame.Color = _frame.Color.WithAlpha(playAnimation ? from : to);
        return _fade = _frame.FadeTo(to, playAnimation ? FadeAnimationDuration : 0);
    }

    private static float GetWorldWidth(Node node, Rect area) => area.Width * MathF.Abs(node.WorldScale.X);
}
