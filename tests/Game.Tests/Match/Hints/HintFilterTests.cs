/*
 * Checks which mark is drawn for each type of hint under a given set of board aids. The test
 * passes all HintType values through Filter in ascending order and joins the results to one text,
 * so a position in the text is a type and the number there is its replacement.
 */
namespace KivoChess.Game.Tests;

/// <summary>
/// With PossibleMoves alone, types 1 and 6 to 9 all become 2, and types 3 and 5 become 0. Type 4
/// stays 4 in each row, even with no aid at all.
/// </summary>
public sealed class HintFilterTests
{
    /// <summary>
    /// For each type of hint, <paramref name="drawn"/> has the number of the type that is drawn in its place.
    /// </summary>
    [Theory]
    [InlineData(HintVisualState.None, "0 0 0 0 4 0 0 0 0 0 0 0 0 0 0")]
    [InlineData(HintVisualState.PossibleMoves, "0 2 2 0 4 0 2 2 2 2 10 11 0 0 0")]
    [InlineData(HintVisualState.MovesWithAttackCapability, "0 0 0 0 4 0 6 7 6 6 0 0 0 0 0")]
    [InlineData(HintVisualState.MovesUnderThreat | HintVisualState.PossibleMoves, "0 1 2 0 4 0 2 2 1 1 10 11 0 13 0")]
    [InlineData(
        HintVisualState.MovesUnderThreat | HintVisualState.AttackCapabilityDirections,
        "0 1 0 0 4 0 6 7 8 9 0 0 0 13 0"
    )]
    [InlineData(
        HintVisualState.CurrentAttacks | HintVisualState.AttackCapabilityTargets,
        "0 0 0 3 4 5 0 0 0 0 0 0 0 13 0"
    )]
    [InlineData(
        HintVisualState.ThreateningPieces | HintVisualState.CurrentThreateningPieces,
        "0 0 0 0 4 0 0 0 0 0 0 0 12 0 14"
    )]
    public void Each_hint_is_replaced_or_hidden_if_its_board_aid_is_switched_off(HintVisualState aids, string drawn) =>
        Assert.Equal(drawn, string.Join(' ', Enum.GetValues<HintType>().Select(hint => (int)aids.Filter(hint))));
}
