/*
 * Tests the lock that lets one run own a home folder, and the call by which a second run reaches
 * the owner. Take returns null both if another run has the lock and if the folder cannot be used,
 * and only isTaken tells the two apart. CallOwner blocks until it has an answer or the owner is
 * gone, so the tests run it on a second thread while the first one runs frames or releases the
 * lock.
 */
namespace KivoChess.Engine.Tests.Data;

public sealed class FolderLockTests : IDisposable
{
    private readonly TemporaryHome _home = new();

    public void Dispose() => _home.Dispose();

    [Fact]
    public void The_first_run_locks_the_folder_until_it_ends()
    {
        using (var first = FolderLock.Take(_home.Path, out var isTaken))
        {
            Assert.True(first is not null && !isTaken);
            Assert.Null(FolderLock.Take(_home.Path, out isTaken));
            Assert.True(isTaken);

            using var world = new World(new() { Home = _home.Path, Window = new("Chess", Offscreen: true) });
            List<string> links = [];
            world.Start(first.AnswerCalls(world, links.Add));
            foreach (var link in (string?[])[null, "chess://spät", new('x', 100_000)])
            {
                var isAnswered = false;
                var second = new Thread(() => isAnswered = FolderLock.CallOwner(_home.Path, link));
                second.Start();
                // The owner answers while its world runs frames, so this thread must keep running
                // them instead of just joining the other one.
                while (second.IsAlive)
                {
                    world.Frame();
                    Thread.Yield();
                }
                Assert.True(isAnswered);
            }
            // All three calls were answered, but neither the missing link nor the one of 100,000
            // characters was passed on.
            Assert.Equal(["chess://spät"], links);
        }
        using var next = FolderLock.Take(_home.Path, out var isStillTaken);
        Assert.True(next is not null && !isStillTaken);
    }

    [Fact]
    public void A_second_run_gets_the_folder_if_the_first_one_is_about_to_end()
    {
        var first = FolderLock.Take(_home.Path, out _);
        var begun = DateTime.UtcNow;
        var isAnswered = true;
        var second = new Thread(() => isAnswered = FolderLock.CallOwner(_home.Path));
        second.Start();
        // This file shows that the second run has begun its call. Releasing the lock earlier would
        // not test a call that is already waiting.
        SpinWait.SpinUntil(() => File.Exists(Path.Combine(_home.Path, "running.call")));
        first!.Dispose();
        second.Join();
        // False tells the second run that nobody answered, and the folder is free for it to take.
        Assert.Equal((false, true), (isAnswered, FolderLock.IsFree(_home.Path)));
        Assert.True(DateTime.UtcNow - begun < TimeSpan.FromSeconds(10));
    }

    [Fact]
    public void A_folder_that_cannot_be_written_does_not_count_as_locked()
    {
        var file = Path.Combine(_home.Path, "file");
        File.WriteAllText(file, "");
        Assert.Null(FolderLock.Take(Path.Combine(file, "home"), out var isTaken));
        Assert.False(isTaken);
    }
}
