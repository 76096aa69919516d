using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

public sealed class GameOptionsView : AbstractWindowView
{
    [Authored] private GameOptionsRoundButtonView[] _winsButtons = [];
    private readonly Dictionary<int, GameOptionsRoundButtonView> _winsToViews = [];

    [Authored] public Button PlayButton { get; private set; } = null!;
    [Authored] public Button CloseButton { get; private set; } = null!;

    /// <summary>Buttons without a value are hidden.</summary>
    public void SetAvailableOptions(IReadOnlyList<int> wins)
    {
        _winsToViews.Clear();
        for (var i = 0; i < _winsButtons.Length; i++)
        {
            _winsButtons[i].Node.Active = i < wins.Count;
            if (i >= wins.Count) continue;
            _winsButtons[i].SetRoundText(wins[i]);
            _winsToViews[wins[i]] = _winsButtons[i];
        }
    }

    public void SubscribeToWins(Action<int> onSelected)
    {
        foreach (var (wins, view) in _winsToViews) view.Button.Clicked += () => onSelected(wins);
    }

    public void SetSelected(int wins)
    {
        foreach (var (value, view) in _winsToViews) view.SetSelected(value == wins);
    }

    protected override void OnUnsubscribe()
    {
        PlayButton.ClearClicked();
        CloseButton.ClearClicked();
        foreach (var button in _winsButtons) button.Button.ClearClicked();
    }
}
