using KivoChess.Core;

namespace KivoChess.Match;

/// <summary>Saves how many rounds have to be won in a match.</summary>
public sealed class GameOptionsProvider(IDataProvider dataProvider)
{
    private readonly GameOptionData _gameOption = dataProvider.GetValue(
        DataKeys.GameOptionsData,
        new GameOptionData { ScoreToWin = ChessConstants.WinRoundsDefault }
    );

    public int WinToFinish => _gameOption.ScoreToWin;

    public void SetWinsToFinish(int count)
    {
        _gameOption.ScoreToWin = count;
        dataProvider.SetValue(DataKeys.GameOptionsData, _gameOption);
    }
}
