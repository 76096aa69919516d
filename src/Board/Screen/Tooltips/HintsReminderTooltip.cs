using System.Numerics;
using KivoChess.Core;
using KivoChess.Ui;

namespace KivoChess.Board;

/// <summary>
/// Shows new players the button for the board aids. The next touch closes the tooltip and still reaches its own target.
/// </summary>
public sealed class HintsReminderTooltip : GameScreenTooltip
{
    private const float Margin = 8;

    /// <summary>
    /// The bubble must fit between the two buttons at the top. In a wide window it is below them, with enough space.
    /// </summary>
    protected override float MaxWidth
    {
        get
        {
            var width = ChessConstants.HintsReminderTooltipBodyScaleX * Box.Size.X;
            if (ScreenUtils.IsTablet && ScreenUtils.IsLandscape)
                return width;
            var (back, tip) = (Screen.BackButtonRect, Box.ToLocal(Target));
            var room = MathF.Abs(Box.ToLocal(back.WorldPosition).X - tip.X) - back.Size.X - 2 * Margin;
            return MathF.Min(width, room);
        }
    }

    protected override Vector3 Target => Screen.HintsReminderTooltipEnd.WorldPosition;

    private static GameScreenVc Screen =>
        ((IControllersFactory)Service<WindowsManager>()).GetController<GameScreenVc>()!;

    public void ShowAnimated()
    {
        World.Input.Pressing -= HideAnimated;
        World.Input.Pressing += HideAnimated;
        Show("game_screen_hints_reminder", Screen.HintsReminderTooltipStart.WorldPosition);
    }

    public override void HideAnimated()
    {
        World.Input.Pressing -= HideAnimated;
        Hide(Screen.HintsReminderTooltipStart.WorldPosition);
    }

    protected override void OnDestroyed() => World.Input.Pressing -= HideAnimated;
}
