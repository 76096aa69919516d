/*
 * Names the texts that LiveOpsLocalization looks up, some on request and some, such as the timer
 * units, cached beforehand.
 */
namespace KivoChess.LiveOps;

/// <summary>The texts that every event contains. The names are the keys.</summary>
public enum LiveOpsLKeys
{
    liveops_completed_button_ok,
    liveops_completed_title,
    liveops_completed_text,
    liveops_end_nexttime_title,
    liveops_end_nexttime_text1,
    liveops_end_nexttime_text2,
    liveops_end_nexttime_button,
    liveops_notiffication_start_body,
    liveops_notiffication_day_2_body,
    liveops_notiffication_5daysleft_title,
    liveops_notiffication_5daysleft_body,
    liveops_notiffication_3daysleft_title,
    liveops_notiffication_3daysleft_body,
    liveops_notiffication_1dayleft_title,
    liveops_notiffication_1dayleft_body,
    liveops_active_timer_d,
    liveops_active_timer_h,
    liveops_active_timer_m,
    liveops_active_timer_s,
    liveops_postcard_progress,
    liveops_notiffication_start_title,
    liveops_notiffication_day_2_title,
    /// <summary>
    /// Mask for string.Format: {0} is the plus sign or empty, {1} the number, {2} the suffix. With
    /// "{0}{1}{2}", 1500 becomes "+1.5" and the text of liveops_counter_k.
    /// </summary>
    liveops_counter_mask,
    liveops_counter_k,
    liveops_counter_m,
    liveops_map_stage_mask,
    liveops_title,
}
