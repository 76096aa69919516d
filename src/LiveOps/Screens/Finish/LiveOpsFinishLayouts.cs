using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>Base class of the picture in the middle of an event's finish popup.</summary>
public abstract class LiveOpsFinishLayoutBase : Component
{
    public virtual void Show(LiveOpsController controller) => Node.Active = true;

    public virtual void Hide() => Node.Active = false;
}

/// <summary>Shows the event's icon on the event's two colours.</summary>
[PackSafe]
public sealed class LiveOpsFinishLayoutEventIcon : LiveOpsFinishLayoutBase
{
    [Authored]
    private bool _needSetBundleColors = true;

    [Authored]
    private Image? _gradientBack;

    [Authored]
    private Image? _gradientFront;

    [Authored]
    private Node? _onlyWhenWon;

    public override void Show(LiveOpsController controller)
    {
        _onlyWhenWon?.Active = controller.CurrentEvent?.State == LiveOpsEventState.Won;
        if (_needSetBundleColors && controller.CurrentEventBundleData is { } bundle)
        {
            _gradientBack?.Color = bundle.EventTopColor;
            _gradientFront?.Color = bundle.EventBottomColor;
        }
        base.Show(controller);
    }
}

/// <summary>Shows up to three awards that the player has won, with the best one in the middle.</summary>
[PackSafe]
public sealed class LiveOpsFinishLayoutMedals : LiveOpsFinishLayoutBase
{
    /// <summary>Whether to show the player's awards. Otherwise the pictures of the template stay.</summary>
    [Authored]
    private bool _needSetAward = true;

    [Authored]
    private LiveOpsAwardView? _bronze;

    [Authored]
    private LiveOpsAwardView? _silver;

    [Authored]
    private LiveOpsAwardView? _gold;

    public override void Show(LiveOpsController controller)
    {
        if (_needSetAward && controller.CurrentEvent?.Awards.GetAwards() is { } awards)
            Show(awards);
        base.Show(controller);
    }

    public override void Hide()
    {
        if (_needSetAward)
            foreach (var view in (LiveOpsAwardView?[])[_bronze, _silver, _gold])
                view?.Hide();
        base.Hide();
    }

    private void Show(List<uint> awards)
    {
        // The window is mirrored for Arabic, but the medals stay on their sides.
        var (left, right) = LiveOpsLocalization.IsArabic ? (1, 0) : (0, 1);
        switch (awards.Count)
        {
            case 1:
                _gold?.Show(awards[0]);
                break;
            case 2 or 3:
                _bronze?.Show(awards[left]);
                _silver?.Show(awards[right]);
                if (awards.Count == 3)
                    _gold?.Show(awards[2]);
                break;
        }
    }
}

/// <summary>Shows that no time is left.</summary>
[PackSafe]
public sealed class LiveOpsTimeOver : Component
{
    private const float RoomForIcon = 52;

    [Authored]
    private Label _text = null!;

    [Authored]
    private Box _frame = null!;

    protected override void OnStarted()
    {
        _text.Node.Get<Ui.LocalizedRichFont>()?.StartNow();
        _text.Text = LiveOpsLocalization.FormatTimer(TimeSpan.Zero);
        _frame.SetSize(Axis.Horizontal, _text.PreferredWidth + RoomForIcon);
    }
}
