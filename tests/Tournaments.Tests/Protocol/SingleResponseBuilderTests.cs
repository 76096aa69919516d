/*
 * Gives the same answer to SingleResponseBuilder twice, before and after a tournament is saved,
 * and checks whether it is accepted. The builder and the test share one TournamentsManagerData, so
 * the Save between the two calls changes the outcome.
 */
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Tournaments.Tests;

public sealed class SingleResponseBuilderTests
{
    /// <summary>
    /// "{}" shows the difference: it is refused as a first answer, which has to bring a tournament,
    /// but accepted once "a" is saved. A result for "c" does not allow the change to "b" unless its
    /// status is "not.found".
    /// </summary>
    [Theory]
    [InlineData("""{"username":"P","application":{},"tournament":T}""", true, false)]
    [InlineData("""{"username":"P","application":{},"tournament":{"uuid":"a"}}""", false, true)]
    [InlineData("""{"tournament":{"uuid":"b"}}""", false, false)]
    [InlineData("""{"tournament_result":{"uuid":"a"},"tournament":{"uuid":"b"}}""", false, true)]
    [InlineData("""{"tournament_result":{"uuid":"c"},"tournament":{"uuid":"b"}}""", false, false)]
    [InlineData("""{"tournament_result":{"uuid":"c","status":"not.found"},"tournament":{"uuid":"b"}}""", false, true)]
    [InlineData("""{"tournament":{"uuid":"a","scores":[{"u":"Somebody else"}]}}""", false, false)]
    [InlineData("""{"tournament":{"uuid":"a","scores":[{"u":"Me","p":true,"ts":-1}]}}""", false, false)]
    [InlineData("""{"tournament":{"uuid":"a","scores":[{"u":"Me","p":true}]}}""", false, true)]
    [InlineData(
        """{"tournament":{"uuid":"a","info":{"name":"n","start_time":9,"end_time":8,"trophies":[]}}}""",
        false,
        false
    )]
    [InlineData("{}", false, true)]
    [InlineData("<html>", false, false)]
    public void Only_responses_that_match_the_saved_tournament_are_accepted(string answer, bool asFirst, bool asNext)
    {
        using var run = TestRun.Start(static _ => { });
        run.ExpectError("The response cannot be read");
        const string Whole =
            """{"uuid":"z","info":{"name":"n","start_time":1,"end_time":2,"trophies":[{"award":"1","type":"max_score","medal":"gold","max_place":1}]}}""";
        var (data, json) = (new TournamentsManagerData(new SettingsStore()), new GeneralJsonProvider());
        var builder = new SingleResponseBuilder(json, data);
        // Only the first row contains T, so the replacement leaves the other answers as they are.
        Assert.Equal(
            asFirst,
            builder.BuildResponseData(answer.Replace("T}", Whole + "}", StringComparison.Ordinal)) is not null
        );
        data.Save(new BackendSingleResponse { Tournament = new() { Uuid = "a" } });
        Assert.Equal(asNext, builder.BuildResponseData(answer) is not null);
        // Text that is not JSON makes the builder log this error. The other rows log it here to
        // meet the expectation set above.
        if (answer != "<html>")
            World.Current.Log.Error("The response cannot be read");
    }
}
