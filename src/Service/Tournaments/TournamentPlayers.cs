namespace KivoChess.Service;

/// <summary>Who plays in the tournaments, and all games that counted.</summary>
internal sealed class TournamentPlayers(PlayerStore store)
{
    /// <summary>So many games, once for each player, show how strong he is before any counts.</summary>
    public const int TrialGames = 3;

    private const string DefaultName = "Player";
    private const int MaxPoints = 310, MaxNameLength = 40;
    private const long ClockToleranceSeconds = 60;      // seconds by which a client's idea of our clock may be ahead

    /// <summary>What a player's best game brought in the last tournament before a certain one; of a newcomer, in his trial.</summary>
    private const string PreviousBestSql = """
        select coalesce(
            (select max(score) from cup_games where player = ?1 and not trial and week = (select max(week) from cup_games where player = ?1 and not trial and week < ?2)),
            (select max(score) from cup_games where player = ?1 and trial), 0)
        """;

    /// <param name="IsNew">Nobody has heard of him here before this request.</param>
    public sealed record Player(string Name, int TimeZone, int GamesLeft, bool IsNew);

    /// <summary>
    /// Counts the games that a request brings, each once and in the tournament in whose time it was played, unless the player has that
    /// one's result already. A trial game counts whenever it was played. Then answers who he is now.
    /// </summary>
    /// <param name="heldWeek">The number of the tournament that the client has; 0 for none.</param>
    public Player SaveRequest(string token, int heldWeek, TournamentRequest request, TournamentWeek currentWeek, long now) => store.InTransaction(work =>
    {
        var isNew = work.Read("select 1 from cup_players where player = ?1", static row => row.GetInt32(0), token).Count == 0;
        work.Write("""
            insert into cup_players values (?1, ?2, ?3, ?4)
            on conflict (player) do update set name = iif(?2 = '', name, ?2), zone = iif(?5, ?3, zone), held = iif(?4 = 0, held, ?4)
            """, token, CleanName(request.UserName), Math.Clamp(request.TimeZone ?? 0, -12, 12), heldWeek, request.TimeZone is not null);
        var (name, zone, known) = work.Read("select name, zone, held from cup_players where player = ?1", static row => (row.GetString(0), row.GetInt32(1), row.GetInt32(2)), token)[0];
        if (known > currentWeek.Number) known = 0;      // of a day on which the clock was wrong: that says nothing
        var left = TrialGames - work.Read("select count(*) from cup_games where player = ?1 and trial", static row => row.GetInt32(0), token)[0];

        foreach (var game in (request.Games ?? []).OfType<TournamentRequest.Game>().OrderBy(static game => game.Time))
        {
            if (game.Score is < 0 or > MaxPoints || game.Time <= 0 || game.Time > now + ClockToleranceSeconds) continue;
            var played = DateTimeOffset.FromUnixTimeSeconds(game.Time).UtcDateTime;
            var week = TournamentWeek.At(played);
            if (left == 0 && (played < week.Start || week.Number < known)) continue;
            var isCounted = work.Write("insert into cup_games values (?1, ?2, ?3, ?4, ?5) on conflict do nothing", token, game.Time, week.Number, game.Score, left > 0) > 0;
            if (!isCounted) continue;
            if (left > 0) left--;
            else work.Write($"insert into cup_strengths select ?1, ?2, ({PreviousBestSql}) where true on conflict do nothing", token, week.Number);
        }
        return new Player(name.Length > 0 ? name : DefaultName, zone, left, isNew);
    });

    /// <summary>What brought points in a tournament, in the order in which it was played.</summary>
    public List<CountedGame> GetGames(string token, TournamentWeek week) => store.InTransaction(work => work.Read(
        "select time, score from cup_games where player = ?1 and week = ?2 and not trial order by time", static row => new CountedGame(row.GetInt64(0), row.GetInt32(1)), token, week.Number));

    /// <summary>
    /// How well the player played before this tournament. That stays as it was at his first game in it: another one on a day on which the clock is behind
    /// brings him no other rivals.
    /// </summary>
    public int GetPreviousBest(string token, TournamentWeek week) => store.InTransaction(work => work.Read(
        $"select coalesce((select best from cup_strengths where player = ?1 and week = ?2), ({PreviousBestSql}))", static row => row.GetInt32(0), token, week.Number))[0];

    /// <summary>A wrong clock takes a tournament from the player before he has heard how it ended. That matters if he has points in it.</summary>
    public void AddMissedResult(string token, TournamentWeek week) => store.InTransaction(work => work.Write("""
        insert into cup_missed select ?1, ?2 where exists (select 1 from cup_games where player = ?1 and week = ?2 and not trial and score > 0)
        on conflict do nothing
        """, token, week.Number));

    /// <summary>He hears now how it ended.</summary>
    public void RemoveMissedResult(string token, TournamentWeek week) => store.InTransaction(work => work.Write("delete from cup_missed where player = ?1 and week = ?2", token, week.Number));

    /// <summary>All whose end he still has to hear, the earliest first.</summary>
    public List<TournamentWeek> GetMissedResults(string token) => store.InTransaction(work => work.Read(
        "select week from cup_missed where player = ?1 order by week", static row => new TournamentWeek(row.GetInt32(0)), token));

    private static string CleanName(string? name) => name?.Trim() is { } text ? text[..Math.Min(text.Length, MaxNameLength)] : "";
}
