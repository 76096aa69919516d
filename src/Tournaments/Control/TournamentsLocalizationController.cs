using System.Globalization;
using KivoChess.Ui;

namespace KivoChess.Tournaments;

/// <summary>Adds a tournament's texts to the game, and formats its remaining time.</summary>
public sealed class TournamentsLocalizationController(
    TournamentsController controller,
    TournamentsInitializationData data
) : TournamentsSubControllerBase(controller, data)
{
    private const string Provider = "Tournaments";

    private static LocalizationControllerBase Texts => LocalizationControllerBase.Instance!;

    public void AddProvider(LocalizationTextFiles files)
    {
        var provider = new AdditionalLocalizationTextFileProvider(Provider, Provider, files, priority: 0);
        provider.Initialize(Texts.GetActual());
        Texts.TryAddAdditionalProvider(provider);
    }

    public void TryRemoveProvider() => Texts.TryRemoveProvider(Provider);

    /// <summary>Returns a time in two units for a label, such as "2d 05h". Empty if it is over.</summary>
    public static string FormatTime(TimeSpan left)
    {
        if (left < TimeSpan.Zero)
            return "";
        var (big, bigKey, small, smallKey) =
            left.TotalDays >= 1 ? (left.Days, "d", left.Hours, "h")
            : left.TotalHours >= 1 ? (left.Hours, "h", left.Minutes, "m")
            : (left.Minutes, "m", left.Seconds, "s");
        return Texts.PrepareForLabel(
            string.Create(CultureInfo.InvariantCulture, $"{big}{GetUnit(bigKey)} {small:00}{GetUnit(smallKey)}")
        );
    }

    private static string GetUnit(string name) => Texts.GetValueByKey("tournaments_active_timer_" + name);
}
