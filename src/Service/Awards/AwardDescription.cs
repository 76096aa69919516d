namespace KivoChess.Service;

/// <summary>Describes an award as players see it.</summary>
/// <param name="Type">Source of the award: "dc" for a monthly cup, "liveops" for an event, or "tournaments".</param>
/// <param name="Picture">Name of the award's pictures, one of <see cref="AllPictures"/>.</param>
/// <param name="Title">Key of the title in the service's texts, or null if the game itself has the title.</param>
/// <param name="Set">
/// Set to which the award belongs, or 0. Of each set, players see only the award with the highest weight.
/// </param>
/// <param name="Month">Month of a monthly cup, otherwise null.</param>
internal sealed record AwardDescription(
    int Id,
    string Type,
    string Picture,
    string? Title = null,
    int Set = 0,
    short Weight = 0,
    DateOnly? Month = null
)
{
    public const string Cup = "dc";
    public const string Event = "liveops";
    public const string Tournament = "tournaments";

    private static readonly string[] _mapPictures = ["road-bronze", "road-silver", "road-gold", "road-sign"];
    private static readonly string[] _postcardPictures = ["stamp-1", "stamp-2", "stamp-3", "stamp-4"];
    private static readonly string[] _medalPictures =
    [
        "tournament-gold",
        "tournament-silver",
        "tournament-bronze",
        "tournament-copper",
    ];

    public static IEnumerable<string> AllPictures =>
        [.. Enumerable.Range(1, 12).Select(CupPicture), .. _mapPictures, .. _postcardPictures, .. _medalPictures];

    /// <param name="id">An id that <see cref="AwardIds.GetCurrent"/> returns, or has returned earlier.</param>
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
            // The medals for the total score form a set, and so do those for the best game. Players see only the best
            // medal of a set. A player can have two medals of one set if a wrong clock has ended the tournament twice.
            var medal = place % _medalPictures.Length;
            return new(
                id,
                Tournament,
                _medalPictures[medal],
                Set: id - medal,
                Weight: (short)(_medalPictures.Length - medal)
            );
        }
        var picture = (new EventRun(number).IsMap ? _mapPictures : _postcardPictures)[place];
        return new(id, Event, picture, Title: picture, Set: number, Weight: (short)(place + 1));
    }

    private static string CupPicture(int month) => $"cup-{month}";
}
