using System.Globalization;
using KivoChess.DailyChallenge;
using KivoChess.Engine;
using Newtonsoft.Json;

namespace KivoChess.Game;

/// <summary>One day in the list of levels of a month.</summary>
public sealed class TemplateDcLevel : DownloadedLevel
{
    /// <summary>Date, for example "05.07.2024".</summary>
    [JsonProperty("key")]
    public string Key = "";

    /// <summary>Localization key of the title, or the title itself.</summary>
    [JsonProperty("value")]
    public string Value = "";

    /// <summary>
    /// Returns the level of a day, or null if the pack of the month has no level for it that can be played.
    /// </summary>
    public static TemplateDcLevel? Find(DateTime date, DailyChallengeController controller)
    {
        var list = controller.GetResourceString(date, string.Create(CultureInfo.InvariantCulture, $"dc{date:MM_yyyy}"));
        try
        {
            var level = JsonConvert
                .DeserializeObject<List<TemplateDcLevel?>>(list)
                ?.Find(one => one?.Key == date.ToString("dd.MM.yyyy", CultureInfo.InvariantCulture));
            return level is { IsPlayable: true } ? level : null;
        }
        catch (JsonException problem)
        {
            World.Current.Log.Error($"The daily levels of {date:yyyy-MM} cannot be read: {problem.Message}");
            return null;
        }
    }
}
