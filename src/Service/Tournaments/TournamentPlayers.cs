namespace KivoChess.Service;

/// <summary>Saves who plays in tournaments, and all games that count.</summary>
internal sealed class TournamentPlayers(PlayerStore store)
{
    /// <summary>
    /// Number of games that a new player has to finish before his games count. They show how strong he is.
    /// </summary>
    public const int TrialGamesToJoin = 3;

    private const string DefaultName = "Player";
    private const int MaxNameLength = 40;

    /// <summary>
    /// The most points that a round can bring today. A round with more is ignored. The game computes the points in its
    /// own `TournamentPoints`: if that gives more one day, raise this number too.
    /// </summary>
    private const int MaxPointsPerGame = 310;
    private const long ClockToleranceSeconds = 60; // how far in the future a game may have ended, because clocks differ

    /// <summary>
    /// Selects the score of the player's best game in his last tournament before week ?2, or in his trial games if
    /// there was none.
    /// </summary>
    private const string PreviousBestSql = """
        select coalesce(
            (select max(score) from cup_games where player = ?1 and not trial and week = (select max(week) from cup_games where player = ?1 and not trial and week < ?2)),
            (select max(score) from cup_games where player = ?1 and trial), 0)
        """;

    /// <param name="IsNew">Whether this is the first request of the player.</param>
    public sealed record Player(string Name, int TimeZone, int GamesLeft, bool IsNew);

    /// <summary>
    /// Saves the games of a request, and returns the player's current state. Each game counts once, in the tournament
    /// in which it was played, unless the player already has that tournament's result. A new player's first games are
    /// saved whenever they were played, because they only show how strong he is.
    /// </summary>
    /// <param name="heldWeek">Number of the tournament that the client has, or 0 if it has none.</param>
    public Player SaveRequest(
        string token,
        int heldWeek,
        TournamentRequest request,
        TournamentWeek currentWeek,
        long now
    ) =>
        store.InTransaction(work =>
        {
            var isNew =
                work.Read("select 1 from cup_players where player = ?1", static row => row.GetInt32(0), token).Count
                == 0;
            work.Write(
                """
                insert into cup_players values (?1, ?2, ?3, ?4)
                on conflict (player) do update set name = iif(?2 = '', name, ?2), zone = iif(?5, ?3, zone), held = iif(?4 = 0, held, ?4)
                """,
                token,
                CleanName(request.UserName),
                Math.Clamp(request.TimeZone ?? 0, -12, 12),
                heldWeek,
                request.TimeZone is not null
            );
            var (name, zone, known) = work.Read(
                "select name, zone, held from cup_players where player = ?1",
                static row => (row.GetString(0), row.GetInt32(1), row.GetInt32(2)),
                token
            )[0];
            if (known > currentWeek.Number)
                known = 0; // a future tournament was saved on a day on which the clock was wrong
            var left =
                TrialGamesToJoin
                - work.Read(
                    "select count(*) from cup_games where player = ?1 and trial",
                    static row => row.GetInt32(0),
                    token
                )[0];

            foreach (
                var game in (request.Games ?? []).OfType<TournamentRequest.Game>().OrderBy(static game => game.Time)
            )
            {
                if (
                    game.Score is < 0 or > MaxPointsPerGame
                    || game.Time <= 0
                    || game.Time > now + ClockToleranceSeconds
                )
                    continue;
                var played = DateTimeOffset.FromUnixTimeSeconds(game.Time).UtcDateTime;
                var week = TournamentWeek.At(played);
                if (left == 0 && (played < week.Start || week.Number < known))
                    continue;
                var isCounted =
                    work.Write(
                        "insert into cup_games values (?1, ?2, ?3, ?4, ?5) on conflict do nothing",
                        token,
                        game.Time,
                        week.Number,
                        game.Score,
                        left > 0
                    ) > 0;
                if (!isCounted)
                    continue;
                if (left > 0)
                    left--;
                else
                    work.Write(
                        "insert into cup_strengths select ?1, ?2, "
                            + $"({PreviousBestSql}) where true on conflict do nothing",
                        token,
                        week.Number
                    );
            }
            return new Player(name.Length > 0 ? name : DefaultName, zone, left, isNew);
        });

    /// <summary>
    /// Returns the player's games that count in a tournament, in the order in which they were played.
    /// </summary>
    public List<CountedGame> GetGames(string token, TournamentWeek week) =>
        store.InTransaction(work =>
            work.Read(
                "select time, score from cup_games where player = ?1 and week = ?2 and not trial order by time",
                static row => new CountedGame(row.GetInt64(0), row.GetInt32(1)),
                token,
                week.Number
            )
        );

    /// <summary>
    /// Returns the score of the player's best game before a tournament, which decides about his rivals. The score is
    /// saved with his first game in the tournament, so that he keeps his rivals even if older games are added later.
    /// </summary>
    public int GetPreviousBest(string token, TournamentWeek week) =>
        store.InTransaction(work =>
            work.Read(
                "select coalesce((select best from cup_strengths where player = ?1 and week = ?2), "
                    + $"({PreviousBestSql}))",
                static row => row.GetInt32(0),
                token,
                week.Number
            )
        )[0];

    /// <summary>
    /// Saves that the player still has to get the result of a tournament, because his game has dropped the tournament
    /// too early after a wrong time. Does nothing if he has no points in it.
    /// </summary>
    public void AddMissedResult(string token, TournamentWeek week) =>
        store.InTransaction(work =>
            work.Write(
                """
                insert into cup_missed select ?1, ?2 where exists (select 1 from cup_games where player = ?1 and week = ?2 and not trial and score > 0)
                on conflict do nothing
                """,
                token,
                week.Number
            )
        );

    /// <summary>Removes a tournament from those whose result the player still has to get.</summary>
    public void RemoveMissedResult(string token, TournamentWeek week) =>
        store.InTransaction(work =>
            work.Write("delete from cup_missed where player = ?1 and week = ?2", token, week.Number)
        );

    /// <summary>Returns the tournaments whose result the player still has to get, oldest first.</summary>
    public List<TournamentWeek> GetMissedResults(string token) =>
        store.InTransaction(work =>
            work.Read(
                "select week from cup_missed where player = ?1 order by week",
                static row => new TournamentWeek(row.GetInt32(0)),
                token
            )
        );

    private static string CleanName(string? name) =>
        name?.Trim() is { } text ? text[..Math.Min(text.Length, MaxNameLength)] : "";
}
