/*
 * Registers the same failure several times with one BackendErrorResponseController and checks the
 * delay that it leaves in the shared TimeStampController.
 */
using System.Globalization;
using KivoChess.Engine;

namespace KivoChess.Tournaments.Tests;

public sealed class BackendErrorResponseControllerTests
{
    /// <summary>
    /// With code 0 the waits are 3, 10 and 300 minutes, and -1 means that no further request is
    /// asked for. Code 302 asks for none even though a next time is given.
    /// </summary>
    [Theory]
    [InlineData("0", null, new[] { 3, 10, 300, -1 })]
    [InlineData("500", null, new[] { 300, 300 })]
    [InlineData("429", "7200", new[] { 120, 120, 120, 120, 120 })]
    [InlineData("302", "7200", new[] { -1 })]
    public void The_error_of_a_failed_request_decides_when_it_is_repeated(string code, string? next, int[] minutes)
    {
        using var run = TestRun.Start(static _ => { });
        var clock = new TimeStampController();
        clock.UpdateTimeStamp(Optimize.Now);
        var errors = new BackendErrorResponseController(clock);
        foreach (var expected in minutes)
        {
            var asks = false;
            Dictionary<string, string> headers = new() { ["responseCode"] = code };
            if (next is not null)
                headers["X-Kivo-Update-Time"] = $"{Optimize.Now + long.Parse(next, CultureInfo.InvariantCulture)}";
            errors.RegisterFail("no: such \"host\"", headers, () => asks = true);
            Assert.Equal(expected > 0, asks);
            // The delay is in seconds and may be up to twice the expected one, so 3 accepts 3 to 6
            // minutes.
            if (asks)
                Assert.InRange(clock.GetNextRequestDelay / 60, expected, expected * 2);
        }
        // The colon and the quotation marks are removed from the message.
        Assert.Equal(
            (int.Parse(code, CultureInfo.InvariantCulture), "no such host"),
            (errors.LastErrorCode, errors.LastErrorMessage)
        );
    }
}
