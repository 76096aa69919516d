namespace KivoChess.Service;

/// <summary>What stands behind an award's number, as far as players see it.</summary>
/// <param name="Type">Where it comes from: "dc" for the cup of a month, "liveops" or "tournaments".</param>
/// <param name="Picture">The name of its pictures.</param>
/// <param name="Title">The name of its title; null where the game has one.</param>
/// <param name="Set">Of a set, players see only the award of the highest weight. 0: none.</param>
/// <param name="Month">Of a cup.</param>
internal sealed record AwardDescription(int Id, string Type, string Picture, string? Title = null, int Set = 0, short Weight = 0, DateOnly? Month = null)
{
    public const string Cup = "dc", Event = "liveops", Tournament = "tournaments";

    private static readonly string[] _mapPictures = ["road-bronze", "road-silver", "road-gold", "road-sign"];
    private static readonly string[] _postcardPictures = ["stamp-1", "stamp-2", "stamp-3", "stamp-4"];
    private static readonly string[] _medalPictures = ["tournament-gold", "tournament-silver", "tournament-bronze", "tournament-copper"];

    /// <summary>All that there are pictures of.</summary>
    public static IEnumerable<string> AllPictures => [.. Enumerable.Range(1, 12).Select(CupPicture), .. _mapPictures, .. _postcardPictures, .. _medalPictures];

    /// <param name="id">One of <see cref="AwardIds.GetCurrent"/>.</param>
    public static AwardDescription FromId(int id)
    {
        if (id < AwardIds.FirstEventId)
        {
            var month = new DateOnly(id / 100, id % 100, 1);
            return new(id, Cup, CupPicture(month.Month), Month: month);
        }
        var (number, place) = (id % AwardIds.FirstEventId / 10, id % 10 - 1);
        if (id >= AwardIds.FirstTournamentId)
        {
            // A clock that was ahead ends a tournament too early, and it ends once more in time: on each of its tables the better medal counts.
            var medal = place % _medalPictures.Length;
            return new(id, Tournament, _medalPictures[medal], Set: id - medal, Weight: (short)(_medalPictures.Length - medal));
        }
        var picture = (new EventRun(number).IsMap ? _mapPictures : _postcardPictures)[place];
        return new(id, Event, picture, Title: picture, Set: number, Weight: (short)(place + 1));
    }

    private static string CupPicture(int month) => $"cup-{month}";
}
