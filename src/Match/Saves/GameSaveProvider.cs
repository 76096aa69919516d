using KivoChess.Core;

namespace KivoChess.Match;

/// <summary>Saves the current round, so that it can be resumed after a restart.</summary>
public sealed class GameSaveProvider(IDataProvider dataProvider)
{
    /// <summary>Whether there is a saved round, even if it cannot be read.</summary>
    public bool HaveGame => dataProvider.HasKey<GameSave>(DataKeys.GameSave);

    public void SaveGame(KivoChessGame game) =>
        dataProvider.SetValue(
            DataKeys.GameSave + game.SaveSlot.FileSuffix,
            new GameSave
            {
                StartingFen = game.StartingFEN,
                Moves = game.Moves,
                StartPlacement = game.StartPlacement,
                UndoCount = game.UndoCount,
                TimeInSeconds = game.TimeInSeconds,
                ManualIndex = game.ManualIndex,
                Level = game.Level,
                Balance = game.Balance,
            }
        );

    /// <summary>Returns the saved round, or null if there is none that can be read.</summary>
    /// <param name="slot">Level whose round is loaded. By default, the round of the ordinary match.</param>
    public GameSave? LoadGame(SaveSlot slot = default) =>
        dataProvider.GetValue<GameSave?>(DataKeys.GameSave + slot.FileSuffix, null) is { } stored
            ? new GameSave(stored)
            : null;

    public void DeleteSave(SaveSlot slot = default) =>
        dataProvider.Delete<GameSave>(DataKeys.GameSave + slot.FileSuffix);
}
