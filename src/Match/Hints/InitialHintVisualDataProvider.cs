namespace KivoChess.Match;

/// <summary>Chooses the board aids that are switched on for a new player.</summary>
public sealed class InitialHintVisualDataProvider(NewModesLevelsProvider newModes)
{
    public HintVisualData GetInitialHintVisualData() =>
        newModes.CurrentNewModesType == NewModesType.NoHints ? new(HintVisualState.PossibleMoves) : new();
}
