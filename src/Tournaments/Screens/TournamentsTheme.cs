/*
 * Names colour keys in an enum, where renaming a member changes its key and inserting one shifts
 * the implicit numbers of those after it.
 */
namespace KivoChess.Tournaments;

/// <summary>Keys of the tournaments' colours. Each name is the key itself.</summary>
public enum TournamentsThemeColorsKey
{
    tn_title,
    tn_description,
    tn_window_bg,
    tn_popup_bg,
    tn_main,
    tn_btn_ok_shadow,
    tn_pagination_on,
    tn_pagination_off,
    tn_player_selector,
    tn_player_divider,
    tn_callout,
    tn_header_color,
    tn_widget_asc,
    tn_widget_desc,
    tn_loader_color,
    tn_player,
    tn_player_highlighted,
    /// <summary>
    /// This and the next three are keys separate from the same names without _widget.
    /// </summary>
    tn_player_widget,
    tn_player_highlighted_widget,
    tn_player_selector_widget,
    tn_player_divider_widget,
}
