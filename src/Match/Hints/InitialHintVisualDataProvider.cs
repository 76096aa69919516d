namespace KivoChess.Match;

/// <summary>The board aids with which a new player starts.</summary>
public sealed class InitialHintVisualDataProvider(NewModesLevelsProvider newModes)
{
    public HintVisualData GetInitialHintVisualData() =>
        newModes.CurrentNewModesType == NewModesType.NoHints ? new(HintVisualState.PossibleMoves) : new();
}
