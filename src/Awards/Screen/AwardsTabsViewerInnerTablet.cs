using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Awards;

/// <summary>Shows the tabs in a panel of another screen. The height of the panel follows the selected tab.</summary>
public sealed class AwardsTabsViewerInnerTablet : AwardsTabsViewerBase
{
    private const float ResizeSeconds = 0.3f;
    private const float FadeSeconds = 0.15f;

    [Authored]
    private Box _background = null!;

    /// <summary>How much higher the panel is than the tab in front of it.</summary>
    [Authored]
    private float _additionalOffset;

    /// <summary>How much narrower the panel is than its parent in portrait orientation.</summary>
    [Authored]
    private float _offsetXPortrait = 32;

    /// <summary>How much narrower the panel is than its parent in landscape orientation.</summary>
    [Authored]
    private float _offsetXLandscape = 112;

    private int _currentIndex;
    private Tween? _sequence;

    protected override bool IsInAnotherScreen => true;

    public override void Select(int index)
    {
        var (before, now) = (GroupOf(_currentIndex), GroupOf(index));
        _currentIndex = index;
        Tabs[index].OnShow();
        before.TakesTouches = false;
        now.TakesTouches = true;
        _sequence?.Stop();
        _sequence = new Sequence()
            .Then(_background.HeightTo(PanelHeight, ResizeSeconds).Ease(Eases.InOutCubic))
            .With(before.FadeTo(0, FadeSeconds).Ease(Eases.InOutCubic))
            .With(now.FadeTo(1, FadeSeconds).Ease(Eases.InOutCubic).Delay(FadeSeconds));
    }

    public override void Hide()
    {
        _sequence?.Stop();
        base.Hide();
    }

    /// <summary>
    /// Updates the tabs in the next frame, because the sizes are known only then if the tablet was rotated.
    /// </summary>
    public override void Refresh() =>
        this.DelayFrames(
            () =>
            {
                if (Tabs.Length == 0)
                    return;
                LayOut(_currentIndex);
                base.Refresh();
                _background.SetSize(Axis.Vertical, PanelHeight);
            },
            1
        );

    /// <summary>Gives the panel its full height, which a tab without awards needs.</summary>
    protected override void LayOut(int index)
    {
        _currentIndex = index;
        _background.SetSize(
            Axis.Horizontal,
            Box.Size.X - (ScreenUtils.IsLandscape ? _offsetXLandscape : _offsetXPortrait)
        );
        _background.SetSize(Axis.Vertical, Box.Size.Y);
    }

    protected override void ShowWithoutAnimation(int index)
    {
        for (var i = 0; i < Tabs.Length; i++)
        {
            GroupOf(i).Opacity = i == index ? 1 : 0;
            GroupOf(i).TakesTouches = i == index;
        }
        _background.SetSize(Axis.Vertical, PanelHeight);
    }

    private float PanelHeight => Math.Min(Tabs[_currentIndex].ContentHeight + _additionalOffset, Box.Size.Y);

    private Group GroupOf(int index) => Tabs[index].Node.Get<Group>() ?? Tabs[index].Node.Add<Group>();
}
