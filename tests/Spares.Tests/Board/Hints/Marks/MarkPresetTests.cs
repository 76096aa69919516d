/*
 * Checks that the spare presets, which place marks by their hint type, agree with the marks that
 * the board draws. One arrow is drawn by Show, a second is set up by type, and their nodes are
 * compared.
 */
using KivoChess.Engine;

namespace KivoChess.Spares.Tests;

public sealed class MarkPresetTests
{
    [Fact]
    public void Marks_set_by_type_look_like_those_of_the_board()
    {
        using var run = TestRun.Start(static _ => { });
        HintNextMoveDirection drawn = Arrow();
        HintNextMoveDirection preset = Arrow();
        drawn.Show(default, 0, HintConstants.EnemyCapture, isThreat: true, Color.White);
        preset.SetArrowPositionByHintType(HintType.EnemyCapture);
        preset.SetArrowRotationByHintType(HintType.EnemyCapture);
        preset.SetArrowScaleByHintType(HintType.EnemyCapture);
        Assert.Equal(Look(drawn.Node.Find("Arrow")!), Look(preset.Node.Find("Arrow")!));

        Sprite ring = new Node("Ring").Add<Sprite>();
        Sprite mark = new Node("Mark").Add<Sprite>();
        default(MarkPlace).Put(ring, 1, Color.White, level: 1);
        MarkPreset.SetSortingOrderByHintType(mark, HintType.EnemyCaptureNextMoveWithPiece);
        Assert.True(mark.Node.Position.Z < ring.Node.Position.Z); // a smaller Z is nearer to the viewer
        MarkPreset.EnemyCapture.SetScaleByHintType(mark, HintType.CurrentThreatening);
        // The default scale is zero, so this preset hides a mark of that type by shrinking it to
        // nothing.
        Assert.Equal(default, mark.Node.Scale);

        // Each call makes a copy, so the two arrows can be changed independently.
        HintNextMoveDirection Arrow() => run.World.Assets.Load<HintNextMoveDirection>("board/marks/direction").Copy();
        static object Look(Node arrow) => (arrow.Position, arrow.Turn, arrow.Scale);
    }
}
