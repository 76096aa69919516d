using System.Globalization;
using KivoChess.Formats;
using Newtonsoft.Json;

namespace KivoChess.Service;

/// <summary>The level of one day, in the format that the game reads.</summary>
internal sealed record DayLevel(
    [property: JsonProperty("key")] string Key,
    [property: JsonProperty("value")] string Title,
    [property: JsonProperty("fen")] string Fen,
    [property: JsonProperty("level")] int Opponent
);

/// <summary>Creates the level pack of a month when it is first requested. The levels depend only on the date.</summary>
internal sealed class MonthPacks(ServiceParts parts)
{
    public static readonly DateOnly FirstMonth = new(2024, 1, 1);

    private readonly DayPositions _positions = new(parts.Positions);

    public Pack GetOrCreate(DateOnly month)
    {
        var name = string.Create(CultureInfo.InvariantCulture, $"daily/{month:yyyy-MM}");
        if (parts.Packs.Find(name) is { } made)
            return made;
        DayLevel[] levels =
        [
            .. Enumerable
                .Range(0, DateTime.DaysInMonth(month.Year, month.Month))
                .Select(day => Level(month.AddDays(day))),
        ];
        var resource = string.Create(CultureInfo.InvariantCulture, $"dc{month:MM_yyyy}");
        return parts.Packs.Put(name, ".kpk", KpkPackageWriter.Pack(compress: true, [(resource, Json.Write(levels))]));
    }

    private DayLevel Level(DateOnly day)
    {
        var position = _positions[day];
        return new(
            day.ToString("dd.MM.yyyy", CultureInfo.InvariantCulture),
            position.Title,
            position.Fen,
            WinningPosition.OpponentLevel
        );
    }
}
