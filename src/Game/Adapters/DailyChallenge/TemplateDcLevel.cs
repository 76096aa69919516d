using System.Globalization;
using KivoChess.DailyChallenge;
using KivoChess.Engine;
using Newtonsoft.Json;

namespace KivoChess.Game;

/// <summary>One day in a month's list of levels.</summary>
public sealed class TemplateDcLevel : PackedLevel
{
    /// <summary>Such as "05.07.2024".</summary>
    [JsonProperty("key")] public string Key = "";

    /// <summary>The key of its title, or the title itself.</summary>
    [JsonProperty("value")] public string Value = "";

    /// <summary>Out of the month's pack; null when it has no such day, or none that can be played.</summary>
    public static TemplateDcLevel? Find(DateTime date, DailyChallengeController controller)
    {
        var list = controller.GetResourceString(date, string.Create(CultureInfo.InvariantCulture, $"dc{date:MM_yyyy}"));
        try
        {
            var level = JsonConvert.DeserializeObject<List<TemplateDcLevel?>>(list)?.Find(one => one?.Key == date.ToString("dd.MM.yyyy", CultureInfo.InvariantCulture));
            return level is { IsPlayable: true } ? level : null;
        }
        catch (JsonException problem)
        {
            World.Current.Log.Error($"The levels of {date:yyyy-MM} cannot be read: {problem.Message}");
            return null;
        }
    }
}
