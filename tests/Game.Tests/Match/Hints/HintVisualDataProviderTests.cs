/*
 * Checks that the number of wins and the chosen board aids survive a restart, and that their
 * defaults are not written to a file when they are merely read.
 */
namespace KivoChess.Game.Tests;

public sealed class HintVisualDataProviderTests : SavesTest
{
    [Fact]
    public void The_number_of_wins_and_the_board_aids_are_saved()
    {
        // Each call reads the store afresh. The mode decides the default that is used while
        // nothing is saved.
        HintVisualDataProvider Aids(NewModesType type = NewModesType.Off) => new(Store, new(new(type)));

        Assert.Equal(5, new GameOptionsProvider(Store).WinToFinish);
        Assert.Equal(HintVisualState.PossibleMoves, Aids(NewModesType.NoHints).HintVisualState);
        Assert.Equal((HintVisualState)591, Aids().HintVisualState);
        Assert.Empty(Files);

        new GameOptionsProvider(Store).SetWinsToFinish(11);
        var aids = Aids();
        List<(HintVisualState, HintVisualState)> changes = [];
        aids.HintVisualStateChanged += (previous, current) => changes.Add((previous, current));
        aids.HintVisualState = HintVisualState.LastMove;
        // The same value again must not raise a second event.
        aids.HintVisualState = HintVisualState.LastMove;
        Assert.Equal([((HintVisualState)591, HintVisualState.LastMove)], changes);
        Run.Restart();
        Assert.Equal(11, new GameOptionsProvider(Store).WinToFinish);
        // The saved choice beats the default of the mode, which would have PossibleMoves on.
        Assert.True(Aids(NewModesType.NoHints) is { LastMoveEnabled: true, PossibleMovesEnabled: false });
    }
}
