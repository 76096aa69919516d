namespace KivoChess.Service;

/// <summary>What stands behind an award's number, as far as players see it.</summary>
/// <param name="Type">Where it comes from: "dc" for the cup of a month, "liveops" or "tournaments".</param>
/// <param name="Drawing">The name of its pictures.</param>
/// <param name="Title">The name of its title; null where the game has one.</param>
/// <param name="Set">Of a set, players see only the award of the highest weight. 0: none.</param>
/// <param name="Month">Of a cup.</param>
internal sealed record KnownAward(int Id, string Type, string Drawing, string? Title = null, int Set = 0, short Weight = 0, DateOnly? Month = null)
{
    public const string Cup = "dc", Event = "liveops", Tournament = "tournaments";

    private static readonly string[] _road = ["road-bronze", "road-silver", "road-gold", "road-sign"];
    private static readonly string[] _postcards = ["stamp-1", "stamp-2", "stamp-3", "stamp-4"];
    private static readonly string[] _medals = ["tournament-gold", "tournament-silver", "tournament-bronze", "tournament-copper"];

    /// <summary>All that there are pictures of.</summary>
    public static IEnumerable<string> Drawings => [.. Enumerable.Range(1, 12).Select(CupOf), .. _road, .. _postcards, .. _medals];

    /// <param name="id">One of <see cref="AwardIds.Known"/>.</param>
    public static KnownAward Of(int id)
    {
        if (id < AwardIds.FirstOfEvents)
        {
            var month = new DateOnly(id / 100, id % 100, 1);
            return new(id, Cup, CupOf(month.Month), Month: month);
        }
        var (number, place) = (id % AwardIds.FirstOfEvents / 10, id % 10 - 1);
        if (id >= AwardIds.FirstOfTournaments)
        {
            // A clock that was ahead ends a tournament too early, and it ends once more in time: on each of its tables the better medal counts.
            var medal = place % _medals.Length;
            return new(id, Tournament, _medals[medal], Set: id - medal, Weight: (short)(_medals.Length - medal));
        }
        var drawing = (new EventRun(number).IsRoad ? _road : _postcards)[place];
        return new(id, Event, drawing, Title: drawing, Set: number, Weight: (short)(place + 1));
    }

    private static string CupOf(int month) => $"cup-{month}";
}
