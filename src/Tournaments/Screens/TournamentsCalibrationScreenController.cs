using System.Globalization;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Tournaments;

/// <summary>Shows a new player how many games he has to play before he joins the leaderboard.</summary>
[PackSafe]
public sealed class TournamentsCalibrationScreenController : TournamentsScreen
{
    private const string HighlightStartTag = "<c_desc_h>";
    private const string HighlightEndTag = "</c_desc_h>";

    [Authored]
    private Label? _description;

    public override string ScreenId => "tournaments_calibration";

    protected override PopupType AnalyticsPopUpType => PopupType.tr_calibration;

    /// <summary>Returns the description with the number of games in another colour.</summary>
    public static string GetLabelText(int gamesLeft, TournamentsSettings settings)
    {
        ThemeManager.GetColorStatic(TournamentsThemeColorsKey.tn_title, out var title);
        ThemeManager.GetColorStatic(TournamentsThemeColorsKey.tn_description, out var usual);
        var texts = LocalizationControllerBase.Instance!;
        var text = texts.GetFilled(
            gamesLeft == 1 ? settings.CalibrationOneLevelLeftKey : settings.CalibrationManyLevelsLeftKey,
            gamesLeft
        );
        var (from, to) = (
            text.IndexOf(HighlightStartTag, StringComparison.Ordinal),
            text.IndexOf(HighlightEndTag, StringComparison.Ordinal)
        );
        if (from < 0 || to < from)
            return Alpha(usual) + texts.PrepareForLabel(text);
        var (before, lit, after) = (
            text[..from],
            text[(from + HighlightStartTag.Length)..to],
            text[(to + HighlightEndTag.Length)..]
        );
        // Arabic text is put into display order line by line. The coloured part is prepared separately, so it needs a
        // line of its own.
        if (texts.IsArabic())
            before = before.TrimEnd() + "\n";
        return $"{Alpha(usual)}{texts.PrepareForLabel(before)}<color=#{Part(title.R)}{Part(title.G)}{Part(title.B)}>{texts.PrepareForLabel(lit)}</color>{Alpha(usual)}{texts.PrepareForLabel(after)}";

        static string Alpha(Color color) => $"<alpha=#{Part(color.A)}>";
        static string Part(float part) => ((int)(part * 255)).ToString("X2", CultureInfo.InvariantCulture);
    }

    protected override void ShowLogic(Action? onComplete)
    {
        if (Tournament is { } tournament)
        {
            TournamentsAnalytics.TournamentScreen(
                tournament.Name,
                AnalyticsPopUpType,
                Settings!.Placement,
                tournament.CalibrationGamesLeft
            );
            OnTournamentChanged();
        }
        base.ShowLogic(onComplete);
    }

    /// <summary>Updates the text when the theme changes, because the text contains colours.</summary>
    protected override void OnActivated() => ThemeManager.OnThemeChanged += OnTournamentChanged;

    protected override void OnDeactivated() => ThemeManager.OnThemeChanged -= OnTournamentChanged;

    protected override void OnSubscribe()
    {
        base.OnSubscribe();
        if (Tournament is { IsCalibrated: true })
            PostIfSubscribed(Close); // the player has joined the leaderboard while another window covered this screen
    }

    /// <summary>
    /// Shows the new number of games, or closes the screen when the player has joined the leaderboard.
    /// </summary>
    protected override void OnTournamentChanged()
    {
        if (Tournament is not { } tournament)
            return;
        if (tournament.IsCalibrated)
        {
            PostIfSubscribed(Close);
            return;
        }
        var texts = LocalizationControllerBase.Instance!;
        _description?.Text = tournament.CalibrationGamesToPlay is > 0 and var left
            ? GetLabelText(left, Controller.Settings)
            : texts.PrepareForLabel(texts.GetValueByKey("tournaments_widget_calibration_no_internet"));
    }
}
