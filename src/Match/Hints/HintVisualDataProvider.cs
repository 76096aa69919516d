using KivoChess.Core;

namespace KivoChess.Match;

/// <summary>Which board aids the player has switched on.</summary>
public sealed class HintVisualDataProvider(IDataProvider dataProvider, InitialHintVisualDataProvider initial)
{
    private readonly HintVisualData _hintVisualData = dataProvider.GetValue(DataKeys.HintVisualData, initial.GetInitialHintVisualData());

    /// <summary>Raised with the previous and the current switches.</summary>
    public event Action<HintVisualState, HintVisualState>? HintVisualStateChanged;

    public HintVisualState HintVisualState
    {
        get => _hintVisualData.State;
        set
        {
            var previous = _hintVisualData.State;
            if (value == previous) return;
            _hintVisualData.State = value;
            SaveData();
            HintVisualStateChanged?.Invoke(previous, value);
        }
    }

    public bool PossibleMovesEnabled => Has(HintVisualState.PossibleMoves);
    public bool LastMoveEnabled => Has(HintVisualState.LastMove);
    public bool CurrentAttacksEnabled => Has(HintVisualState.CurrentAttacks);
    public bool MovesWithAttackCapabilityEnabled => Has(HintVisualState.MovesWithAttackCapability);
    public bool AttackCapabilityDirectionsEnabled => Has(HintVisualState.AttackCapabilityDirections);
    public bool AttackCapabilityTargetsEnabled => Has(HintVisualState.AttackCapabilityTargets);
    public bool CurrentThreatsEnabled => Has(HintVisualState.CurrentThreats);
    public bool CurrentThreatDirectionsEnabled => Has(HintVisualState.CurrentThreatDirections);
    public bool CurrentThreateningPiecesEnabled => Has(HintVisualState.CurrentThreateningPieces);
    public bool MovesUnderThreatEnabled => Has(HintVisualState.MovesUnderThreat);
    public bool ThreatDirectionsEnabled => Has(HintVisualState.ThreatDirections);
    public bool ThreateningPiecesEnabled => Has(HintVisualState.ThreateningPieces);

    public void SaveData() => dataProvider.SetValue(DataKeys.HintVisualData, _hintVisualData);

    private bool Has(HintVisualState aid) => (_hintVisualData.State & aid) != 0;
}
