/*
 * Runs the bubble of a thinking opponent with a fixed time step, so a count of frames stands for
 * an exact time: 165 frames make 1.65 seconds, or 0.01 seconds each. The test shows the bubble,
 * samples its scale, and then hides it.
 */
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

public sealed class HintThinkingTests() : BoardViewTest(DeviceProfile.PhoneShort)
{
    [Fact]
    public void The_bubble_of_a_thinking_opponent_fades_in_a_fifth_of_a_second_and_repeats()
    {
        World.Clock.SetFixedStep(Step);
        var bubble = View.Thinking.Node.GetBelow<HintThinking>()!;
        View.Thinking.ShowThinking(ChessSquare.E8);
        Run.Frames(10);
        // After 10 frames the bubble is still growing; 20 frames later it must have its full size.
        Assert.InRange(bubble.Node.Scale.X, 0.61f, 0.99f);
        Run.Frames(20);
        Assert.Equal(1, bubble.Node.Scale.X);
        var dot = bubble.Node.Find("One")!;
        var sizes = new List<float>();
        for (var i = 0; i < 330; i++)
        {
            Run.Frames(1);
            sizes.Add(dot.Scale.X);
        }
        Assert.Equal(1.2f, sizes.Max(), 3);
        // The two halves are compared sample by sample, which works from any point of the cycle.
        Assert.Equal(sizes[..165], sizes[165..], (a, b) => MathF.Abs(a - b) < 0.001f); // one cycle takes 1.65 seconds

        View.Thinking.HideThinking();
        Assert.Equal(1, dot.Scale.X);
        Run.Frames(21);
        Assert.False(bubble.Node.Active);
    }
}
