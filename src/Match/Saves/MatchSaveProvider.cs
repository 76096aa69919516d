using KivoChess.Chess;
using KivoChess.Core;

namespace KivoChess.Match;

/// <summary>Saves the current match with its score and opponent.</summary>
public sealed class MatchSaveProvider(IDataProvider dataProvider)
{
    public void SaveMatch(KivoChessMatch match) =>
        SaveMatch(
            new MatchSave
            {
                WinsToEnd = match.ScoreToWin,
                TotalGames = match.GameScore.TotalGames,
                AIWins = match.GameScore.BotWins,
                PlayerWins = match.GameScore.PlayerWins,
                DrawsCount = match.GameScore.DrawsCount,
                DifficultyType = match.DifficultyType,
                DifficultyOffset = match.DifficultyOffset,
                BotAvatarId = (byte)match.BotAvatarId,
                GameMode = match.GameMode,
            },
            match.SaveSlot
        );

    public void SaveMatch(MatchSave match, SaveSlot slot = default) =>
        dataProvider.SetValue(DataKeys.MatchSave + slot.FileSuffix, match);

    /// <summary>
    /// Returns the saved match, or null if there is none that can be read. A match in an unknown game mode becomes an
    /// ordinary one.
    /// </summary>
    /// <param name="slot">Level whose match is loaded. By default, the ordinary match.</param>
    public MatchSave? LoadMatch(SaveSlot slot = default)
    {
        var match = dataProvider.GetValue<MatchSave?>(DataKeys.MatchSave + slot.FileSuffix, null);
        if (match is not null && !Enum.IsDefined(match.GameMode))
            match.GameMode = GameMode.Default;
        return match;
    }

    public void DeleteMatch(SaveSlot slot = default) =>
        dataProvider.Delete<MatchSave>(DataKeys.MatchSave + slot.FileSuffix);

    /// <summary>
    /// Creates a match of one round if only the round was saved, as in very old releases, or if the saved match cannot
    /// be read. If the round's save has no opponent, the match gets the easy difficulty and a new avatar.
    /// </summary>
    public void MigrateFromGameSave()
    {
        if (dataProvider.GetValue<GameSave?>(DataKeys.GameSave, null) is not { } game)
            return;
        SaveMatch(
            new MatchSave
            {
                WinsToEnd = 1,
                DifficultyType = game.DifficultyType == DifficultyType.None ? DifficultyType.Easy : game.DifficultyType,
                BotAvatarId = game.BotAvatarId == 0 ? ChooseNewAvatar() : game.BotAvatarId,
                GameMode = game.GameMode,
            }
        );
    }

    private static byte ChooseNewAvatar()
    {
        var avatars = Service<AvatarsProvider>();
        avatars.LoadNewBotAvatar();
        return (byte)avatars.BotIndex;
    }
}
