/*
 * Holds the switched-on board aids as one set of bit flags that can be serialized.
 */
using KivoChess.Formats;

namespace KivoChess.Match;

[KivoSerializerContainer(3, classId: 4, containerVersion: 1)]
public sealed class HintVisualData
{
    public const HintVisualState Default =
        HintVisualState.PossibleMoves
        | HintVisualState.LastMove
        | HintVisualState.CurrentAttacks
        | HintVisualState.MovesWithAttackCapability
        | HintVisualState.CurrentThreats
        | HintVisualState.MovesUnderThreat;

    /// <summary>
    /// Applies to new() without arguments; the flags add up to 591.
    /// </summary>
    public HintVisualData() => State = Default;

    /// <summary>
    /// Starts from None, not from Default, so PossibleMoves alone gives 1.
    /// </summary>
    public HintVisualData(params ReadOnlySpan<HintVisualState> states)
    {
        foreach (var state in states)
            State |= state;
    }

    [KivoSerializerField(1)]
    public HintVisualState State { get; set; }
}
