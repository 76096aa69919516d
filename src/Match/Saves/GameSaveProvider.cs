using KivoChess.Core;

namespace KivoChess.Match;

/// <summary>Keeps the round in progress, so that it can go on after the game was closed.</summary>
public sealed class GameSaveProvider(IDataProvider dataProvider)
{
    /// <summary>Whether something is stored, readable or not.</summary>
    public bool HaveGame => dataProvider.HasKey<GameSave>(DataKeys.GameSave);

    public void SaveGame(KivoChessGame game) => dataProvider.SetValue(DataKeys.GameSave + game.Slot.FileSuffix, new GameSave
    {
        StartingFen = game.StartingFEN,
        Moves = game.Moves,
        StartPlacement = game.StartPlacement,
        UndoCount = game.UndoCount,
        TimeInSeconds = game.TimeInSeconds,
        ManualIndex = game.ManualIndex,
        Level = game.Level,
        Balance = game.Balance,
    });

    /// <summary>Null when there is no readable save.</summary>
    /// <param name="slot">That of a feature's level; without one, the ordinary round.</param>
    public GameSave? LoadGame(LevelSlot slot = default) => dataProvider.GetValue<GameSave?>(DataKeys.GameSave + slot.FileSuffix, null) is { } stored ? new GameSave(stored) : null;

    public void DeleteSave(LevelSlot slot = default) => dataProvider.Delete<GameSave>(DataKeys.GameSave + slot.FileSuffix);
}
