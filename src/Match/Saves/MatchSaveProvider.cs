using KivoChess.Chess;
using KivoChess.Core;

namespace KivoChess.Match;

/// <summary>Keeps the match in progress: its score and its opponent.</summary>
public sealed class MatchSaveProvider(IDataProvider dataProvider)
{
    public void SaveMatch(KivoChessMatch match) => SaveMatch(new MatchSave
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
    }, match.Slot);

    public void SaveMatch(MatchSave match, LevelSlot slot = default) => dataProvider.SetValue(DataKeys.MatchSave + slot.FileSuffix, match);

    /// <summary>Null when there is no readable save. One of a mode that this version doesn't know goes on as a standard match.</summary>
    /// <param name="slot">That of a feature's level; without one, the ordinary match.</param>
    public MatchSave? LoadMatch(LevelSlot slot = default)
    {
        var match = dataProvider.GetValue<MatchSave?>(DataKeys.MatchSave + slot.FileSuffix, null);
        if (match is not null && !Enum.IsDefined(match.GameMode)) match.GameMode = GameMode.Default;
        return match;
    }

    public void DeleteMatch(LevelSlot slot = default) => dataProvider.Delete<MatchSave>(DataKeys.MatchSave + slot.FileSuffix);

    /// <summary>
    /// Makes a match of one win out of a round that was saved without one: by a version that had no matches, or because the
    /// match could not be read. Newer rounds know neither difficulty nor opponent, so they get an easy game and a new face.
    /// </summary>
    public void MigrateFromGameSave()
    {
        if (dataProvider.GetValue<GameSave?>(DataKeys.GameSave, null) is not { } game) return;
        SaveMatch(new MatchSave
        {
            WinsToEnd = 1,
            DifficultyType = game.DifficultyType == DifficultyType.None ? DifficultyType.Easy : game.DifficultyType,
            BotAvatarId = game.BotAvatarId == 0 ? ChooseNewAvatar() : game.BotAvatarId,
            GameMode = game.GameMode,
        });
    }

    private static byte ChooseNewAvatar()
    {
        var avatars = Service<AvatarsProvider>();
        avatars.LoadNewBotAvatar();
        return (byte)avatars.BotIndex;
    }
}
