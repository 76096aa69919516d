/*
 * Fills one leaderboard row from a PlayerEntry that the leaderboard builds for it. Show writes
 * texts, colours, medal picture, divider, avatar and name width in one pass, so nothing of the
 * row's previous player stays behind. Theme colours are looked up at that moment, which is why the
 * rows must be filled again after a theme change. Show also ends the lift, so a caller that
 * refills a moving row has to call SetLifted afterwards.
 */
using System.Globalization;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Tournaments;

/// <summary>Picture behind a rank that wins a medal, and the colour of its number.</summary>
public struct RankInfo
{
    /// <summary>
    /// RankInfoOf in LeaderboardView searches by this medal and takes the first match.
    /// </summary>
    [Authored]
    public TrophyType Medal;

    [Authored]
    public Picture? Sprite;

    [Authored]
    public Color Color;
}

/// <summary>Data of one row.</summary>
/// <param name="Place">Rank, starting at 0.</param>
/// <param name="Rank">Picture for the rank, or null if it wins no medal.</param>
public readonly record struct PlayerEntry(
    LeaderboardUserData Player,
    int Place,
    int Score,
    RankInfo? Rank,
    bool HasDivider,
    bool IsWidget
);

/// <summary>A player's row on the leaderboard. Rows are reused, so <see cref="Show"/> sets every part.</summary>
[PackSafe]
public sealed partial class LeaderboardPlayerEntryView : Component
{
    /// <summary>
    /// Compared with a place that starts at 0, so places 0, 1 and 2 are highlighted, with or
    /// without a medal.
    /// </summary>
    private const int HighlightedEntriesCount = 3;
    private const float NameToScoreGap = 12;

    [Authored]
    private Image? _rankImage;

    [Authored]
    private Label? _rank;

    [Authored]
    private Label? _username;

    [Authored]
    private Label? _score;

    [Authored]
    private Visual? _highlighter;

    [Authored]
    private Visual? _divider;

    /// <summary>Shadow of a moving row.</summary>
    [Authored]
    private Node? _lift;

    public PlayerEntry Entry { get; private set; }

    public void Show(PlayerEntry entry)
    {
        Entry = entry;
        var isHighlighted = entry.Place < HighlightedEntriesCount || entry.Player.IsPlayer;
        // Joined to the enum name to form the theme key: tn_player becomes tn_player_widget in a
        // widget.
        var name = entry.IsWidget ? "_widget" : "";
        var title = Key(
            isHighlighted ? TournamentsThemeColorsKey.tn_player_highlighted : TournamentsThemeColorsKey.tn_player
        );

        // Unlike the name and score, the number is bold only for the player or a rank with a
        // RankInfo, whose colour then replaces the title colour. Place 0 is written as 1.
        SetText(
            _rank,
            (entry.Place + 1).ToString(CultureInfo.InvariantCulture),
            entry.Player.IsPlayer || entry.Rank is not null,
            entry.Rank?.Color ?? title
        );
        SetText(
            _score,
            LocalizationControllerBase.Instance!.NumberFormatter.FormatNumber(entry.Score, "N0"),
            isHighlighted,
            title
        );
        SetText(_username, NameOf(entry.Player), isHighlighted, title);
        _rankImage?.Enabled = entry.Rank is not null;
        _rankImage?.Picture = entry.Rank?.Sprite;
        Colour(_highlighter, TournamentsThemeColorsKey.tn_player_selector, entry.Player.IsPlayer);
        Colour(_divider, TournamentsThemeColorsKey.tn_player_divider, entry.HasDivider);
        SetLifted(false);
        ShowAvatar(entry.Player);
        // Has to follow the score text, because the right inset depends on the score's preferred
        // width. With an offset of -16, a width of 40 and no icon width, it is 16 + 40 + 0 + 12 =
        // 68.
        if (_username is { } label && _score is { } score)
            label.Box.Insets = label.Box.Insets with
            {
                Left = _nameInset + AvatarWidth,
                Right = -score.Box.Offset.X + score.PreferredWidth + PlaceSpecialIcon(score) + NameToScoreGap,
            };

        Color Key(TournamentsThemeColorsKey key) =>
            ThemeManager.GetColorStatic(key + name, out var color) ? color : default;

        void Colour(Visual? visual, TournamentsThemeColorsKey key, bool isShown)
        {
            if (visual is null)
                return;
            visual.Node.Active = isShown;
            visual.Color = Key(key);
        }
    }

    /// <summary>Shows or hides the shadow of a moving row.</summary>
    public void SetLifted(bool isLifted) => _lift?.Active = isLifted;

    /// <summary>
    /// The localized pointer replaces the name only in the player's own row, and only while his
    /// account name is empty.
    /// </summary>
    private static string NameOf(LeaderboardUserData player) =>
        player.IsPlayer && TournamentsController.Instance!.Data.AppStateSender.AuthUserInfo.Name.Length == 0
            ? LocalizationControllerBase.Instance!.GetValueByKey("tournaments_leaderboards_you_pointer")
            : player.Name;

    private static void SetText(Label? label, string text, bool isBold, Color color)
    {
        if (label is null)
            return;
        label.Text = LocalizationControllerBase.Instance!.PrepareForLabel(text);
        label.Color = color;
        label
            .Node.Get<LocalizedRichFont>()
            ?.ProjectFontStyle = isBold ? ProjectFontStyle.SubheadlineBold : ProjectFontStyle.SubheadlineDefault;
    }
}
