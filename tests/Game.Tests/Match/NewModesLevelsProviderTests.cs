/*
 * Checks the levels and challenges that come with the game as data, without playing them. Each bot
 * difficulty must lie from 6 to 10, and each challenge must be a position in which White is to
 * move, is not in check and has a move.
 */
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

public sealed class NewModesLevelsProviderTests : SavesTest
{
    [Fact]
    public void The_games_own_levels_and_challenges_can_be_played()
    {
        var levels = World.Assets.Load<LevelsData>("data/levels");
        var challenges = World.Assets.Load<ChallengesData>("data/challenges");
        Assert.Equal((-1, -1), (levels.Version, challenges.Version));
        Assert.All(levels.LevelsConfiguration, level => Assert.InRange(level.BotDifficulty, 6, 10));
        Assert.All(challenges.ChallengesConfiguration, challenge =>
        {
            Assert.InRange(challenge.BotDifficulty, 6, 10);
            var game = new ChessGame(ChessPosition.FromFEN(challenge.ChallengeFen!));
            Assert.Equal(ChessColor.White, game.PlayerTurn);
            Assert.False(game.KingIsChecked);
            // Goes through the squares until one has a piece with a move that still counts when
            // the finish check is considered.
            Assert.Contains(Enum.GetValues<ChessSquare>(), square =>
                game.MovableForPiece(square, considerFinishCheck: true).Length > 0
            );
        });
        // Guards the checks above, which would also pass if the lists were empty.
        Assert.True(challenges.ChallengesConfiguration.Count >= 10 && levels.LevelsConfiguration.Count >= 10);
    }
}
