namespace KivoChess.LiveOps;

/// <summary>Keys of the colours that all events share. Each name is the key itself.</summary>
public enum LiveOpsThemeColorsKey
{
    lo_popup_bg,
    lo_popup_text,
    lo_popup_btn_shadow,
    lo_popup_paginator_inactive,
    lo_popup_main_color,
    lo_popup_title,
    lo_award_placeholder,
    lo_award_placeholder_side,
    lo_award_skeleton,
    lo_award_no_wifi,
    lo_reward_bg,
    lo_counter_text,
    lo_icon_frame,
    lo_icon_shadow,
    lo_main_btn_text,
    lo_postcard_paginator_inactive,
    lo_postcard_elements_active,
    lo_postcard_elements_pressed,
    lo_tutorial_element_bg,
    lo_map_elements_pressed,
}

public enum LiveOpsThemeSpritesKey
{
    lo_popup_bg,
    lo_postcard_bg,
}

/// <summary>Keys of the colours that each event sets for itself.</summary>
public enum DefinedColor
{
    lo_in_gradient_top,
    lo_in_gradient_bottom,
    lo_in_winscreen_board_shadow,
}
