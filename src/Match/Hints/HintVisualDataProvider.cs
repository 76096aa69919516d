/*
 * Keeps one settings object in memory for its whole lifetime, loaded when the provider is created.
 * The Enabled properties test single flags of it, while a change through HintVisualState updates
 * the object, stores it and then notifies subscribers.
 */
using KivoChess.Core;

namespace KivoChess.Match;

/// <summary>Reads and saves which board aids the player has switched on.</summary>
public sealed class HintVisualDataProvider(IDataProvider dataProvider, InitialHintVisualDataProvider initial)
{
    /// <summary>
    /// The initial aids are computed on each start, but serve only as the default value for the
    /// lookup.
    /// </summary>
    private readonly HintVisualData _hintVisualData = dataProvider.GetValue(
        DataKeys.HintVisualData,
        initial.GetInitialHintVisualData()
    );

    /// <summary>Raised after a change, with the previous and the current settings.</summary>
    public event Action<HintVisualState, HintVisualState>? HintVisualStateChanged;

    public HintVisualState HintVisualState
    {
        get => _hintVisualData.State;
        set
        {
            var previous = _hintVisualData.State;
            // Assigning the current value neither saves nor raises the event.
            if (value == previous)
                return;
            _hintVisualData.State = value;
            // Saving comes before the event, so handlers find the new value both in the property
            // and already passed to the data provider.
            SaveData();
            HintVisualStateChanged?.Invoke(previous, value);
        }
    }

    public bool PossibleMovesEnabled => IsEnabled(HintVisualState.PossibleMoves);
    public bool LastMoveEnabled => IsEnabled(HintVisualState.LastMove);
    public bool CurrentAttacksEnabled => IsEnabled(HintVisualState.CurrentAttacks);
    public bool MovesWithAttackCapabilityEnabled => IsEnabled(HintVisualState.MovesWithAttackCapability);
    public bool AttackCapabilityDirectionsEnabled => IsEnabled(HintVisualState.AttackCapabilityDirections);
    public bool AttackCapabilityTargetsEnabled => IsEnabled(HintVisualState.AttackCapabilityTargets);
    public bool CurrentThreatsEnabled => IsEnabled(HintVisualState.CurrentThreats);
    public bool CurrentThreatDirectionsEnabled => IsEnabled(HintVisualState.CurrentThreatDirections);
    public bool CurrentThreateningPiecesEnabled => IsEnabled(HintVisualState.CurrentThreateningPieces);
    public bool MovesUnderThreatEnabled => IsEnabled(HintVisualState.MovesUnderThreat);
    public bool ThreatDirectionsEnabled => IsEnabled(HintVisualState.ThreatDirections);
    public bool ThreateningPiecesEnabled => IsEnabled(HintVisualState.ThreateningPieces);

    public void SaveData() => dataProvider.SetValue(DataKeys.HintVisualData, _hintVisualData);

    /// <summary>
    /// With the default state 591, LastMove (2) gives 2 and is on, while AttackCapabilityDirections
    /// (16) gives 0 and is off.
    /// </summary>
    private bool IsEnabled(HintVisualState aid) => (_hintVisualData.State & aid) != 0;
}
