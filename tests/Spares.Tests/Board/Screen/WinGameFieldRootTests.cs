/*
 * Moves the board of a running game into a result box and back, and checks every tile and piece on
 * the way. The places recorded before the move are the reference: CheckPlaces expects them scaled
 * around a given middle. The calls on the field follow the order of a win, from the game screen to
 * the result and back.
 */
using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Spares.Tests;

public sealed class WinGameFieldRootTests
{
    /// <summary>Also tests Arabic, because its game screen is mirrored but the board is not.</summary>
    [Theory]
    [InlineData("en")]
    [InlineData("ar")]
    public void The_board_can_be_moved_to_a_result_and_back(string language)
    {
        using var run = MatchPlayer.Start(options: new() { Language = language });
        var player = new MatchPlayer(run);
        player.StartFromMenu();
        player.Move();
        run.Until(() => player.MayMove);
        var screen = run.World.First<GameScreenVc>()!;
        var result = new Box("Result", screen.Node.Parent) { ExtraSize = new(200), Offset = new(30, -80) };
        var view = run.World.First<BoardView>()!;
        var parts = view.Tiles.Concat<Visual>(player.Board.Pieces.Values).ToList();
        var atHome = Places();

        var field = new WinGameFieldRoot(screen);
        field.MoveTilesAndPiecesToWinField();
        var frame = field.SetWinGameField(run.World.Assets.Load<TemplateWinGameField>("spares/win-field"));
        // Changing the parent must not be visible: middle zero and scale 1 mean the recorded
        // places themselves.
        CheckPlaces(Vector3.Zero, 1);

        // The board fills the result. An enlarged result shows the board at the size that it had in the game, where the
        // animation starts.
        field.OnBeforeWinAnimationInWinScreen(result);
        field.OnAfterWinAnimationInWinScreen(1);
        field.ShadowInGame.Opacity = 0;
        run.ComparePicture($"board-in-result-{language}");
        var scale = field.GetScaleInParent(200).X;
        CheckPlaces(result.WorldPosition, scale);
        var sprite = run.Find<Sprite>("Result/WinField/Place/Frame");
        // The frame is as wide as the box of 200. Abs is needed because a mirrored node has a
        // negative scale.
        Assert.Equal(200 * result.WorldScale.X, sprite.Area.Width * MathF.Abs(sprite.Node.WorldScale.X), 0.001f);
        result.Scale = field.GetScaleParent(result.Size.X);
        CheckPlaces(result.WorldPosition, 1);

        frame.Hide(playAnimation: true);
        run.Seconds(0.05);
        // The frame is still fading after 0.05 s and is switched off by 0.15 s.
        Assert.InRange(sprite.Color.A, 0.1f, 0.9f);
        run.Seconds(0.1);
        Assert.False(sprite.Node.Active);
        field.OnBeforeWinAnimationInGameScreen(screen.FieldRoot.FieldRect, -1);
        // The way back must restore places, scales and draw order exactly, without a tolerance.
        Assert.Equal(atHome, Places());
        player.Move();

        List<(Vector3 Place, Vector2 Scale, DrawOrder? Order)> Places() =>
            [.. parts.Select(static part => (part.Node.WorldPosition, part.Node.WorldScale, part.Order))];

        void CheckPlaces(Vector3 middle, float scale)
        {
            // With scale 0.5, a piece that was at (2, 4) is expected at the middle plus (1, 2).
            foreach (var (now, before) in Places().Zip(atHome))
            {
                Assert.True(
                    Vector3.Distance(middle + before.Place * scale, now.Place) < 0.002f,
                    $"{before} is now {now}"
                );
                Assert.True(Vector2.Distance(before.Scale * scale, now.Scale) < 0.002f, $"{before} is now {now}");
            }
        }
    }
}
