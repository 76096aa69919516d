/*
 * Makes one button for each entry of ChessConstants.WinRounds and finds it again by its number of
 * wins. OnCreated has to run before SubscribeToWins and SetSelected, which would otherwise go
 * through an empty dictionary and do nothing.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

public sealed class GameOptionsView : AbstractWindowView
{
    [Authored]
    private Node _choices = null!;

    [Authored]
    private Asset<GameOptionsRoundButtonView> _choice;
    private readonly Dictionary<int, GameOptionsRoundButtonView> _winsToViews = [];

    [Authored]
    public Button PlayButton { get; private set; } = null!;

    [Authored]
    public Button CloseButton { get; private set; } = null!;

    protected override void OnCreated()
    {
        foreach (var wins in ChessConstants.WinRounds)
        {
            // The number is the key, so entries must differ: a repeated one would leave its first
            // button on screen but out of the dictionary, without a handler.
            var view = _winsToViews[wins] = _choice.Value.Copy(_choices);
            view.Node.Name = $"{wins}";
            view.SetRoundText(wins);
        }
    }

    public void SubscribeToWins(Action<int> onSelected)
    {
        foreach (var (wins, view) in _winsToViews)
            view.Button.Clicked += () => onSelected(wins);
    }

    public void SetSelected(int wins)
    {
        // Visits all buttons, so the one chosen before is deselected in the same pass. A number
        // without a button leaves none selected.
        foreach (var (value, view) in _winsToViews)
            view.SetSelected(value == wins);
    }

    protected override void OnUnsubscribe()
    {
        PlayButton.RemoveClickListeners();
        CloseButton.RemoveClickListeners();
        // The handlers are lambdas made in SubscribeToWins that nobody keeps, so they can only be
        // removed all together.
        foreach (var view in _winsToViews.Values)
            view.Button.RemoveClickListeners();
    }
}
