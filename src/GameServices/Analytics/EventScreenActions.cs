/*
 * Holds the action names that screens put into reports and builds the names that depend on a
 * switch. A name for a switch is a fixed prefix followed by "on" or "off". The board aids share
 * one table, whose order is also the order of the names in the combined list of settings.
 */
namespace KivoChess.GameServices;

/// <summary>Names of the player's actions on screens, for reports.</summary>
public static class EventScreenActions
{
    public const string NewGame = "new_game";
    public const string Restart = "restart";
    public const string MainScreen = "main_screen";
    public const string ContinueGame = "continue_game";
    public const string Settings = "settings";
    public const string Yes = "yes";
    public const string No = "no";
    public const string Help = "help";
    public const string About = "about";
    public const string SetUpTheBoard = "set_up_the_board";

    /// <summary>Names of the board aids in reports, without "on" or "off" at the end.</summary>
    private static readonly (HintVisualState Flag, string Prefix)[] _boardAids =
    [
        (HintVisualState.PossibleMoves, "show_possible_moves_"),
        (HintVisualState.LastMove, "show_last_move_"),
        (HintVisualState.CurrentAttacks, "show_current_attacks_"),
        (HintVisualState.MovesWithAttackCapability, "show_moves_with_attack_capability_"),
        (HintVisualState.AttackCapabilityDirections, "show_attack_capability_directions_"),
        (HintVisualState.AttackCapabilityTargets, "show_attack_capability_targets_"),
        (HintVisualState.CurrentThreats, "show_current_threats_"),
        (HintVisualState.CurrentThreatDirections, "show_current_threat_directions_"),
        (HintVisualState.CurrentThreateningPieces, "show_current_threatening_pieces_"),
        (HintVisualState.MovesUnderThreat, "show_moves_under_threat_"),
        (HintVisualState.ThreatDirections, "show_threat_directions_"),
        (HintVisualState.ThreateningPieces, "show_threatening_pieces_"),
    ];

    public static string GetAutolockAction(bool isOn) => "autolock_" + OnOff(isOn);

    public static string GetConfirmMoveAction(bool isActive) => "confirm_each_move_" + OnOff(isActive);

    /// <summary>
    /// Expects exactly one flag from the table. For LastMove and false the result is
    /// "show_last_move_off". A combination of flags matches no row, so the default row's null
    /// prefix adds nothing and only "on" or "off" remains. GetBoardSettings avoids this by passing
    /// the flag of one row at a time.
    /// </summary>
    public static string GetToggleAction(bool state, HintVisualState flag) =>
        Array.Find(_boardAids, aid => aid.Flag == flag).Prefix + OnOff(state);

    /// <summary>Returns the names of all board aids that are switched on.</summary>
    public static string GetBoardSettings(HintVisualState state) =>
        string.Join(
            ", ",
            _boardAids.Where(aid => (state & aid.Flag) != 0).Select(aid => GetToggleAction(true, aid.Flag))
        );

    private static string OnOff(bool isOn) => isOn ? "on" : "off";
}
