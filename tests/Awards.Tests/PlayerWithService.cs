using System.Runtime.CompilerServices;
using KivoChess.Core;
using KivoChess.Desktop;
using KivoChess.Engine;
using KivoChess.Formats;
using KivoChess.Native;
using KivoChess.Service;

namespace KivoChess.Awards.Tests;

/// <summary>
/// Plays the real game with the real service, which can stop and start again with its data. The features that give
/// awards are off, so tests add the awards themselves, but the screen shows all types.
/// </summary>
internal sealed class PlayerWithService : IDisposable
{
    private static readonly DateTimeOffset _now = new(2026, 3, 19, 12, 0, 0, TimeSpan.Zero);

    private readonly string _serviceData = Directory.CreateTempSubdirectory("kivo-service").FullName;
    private readonly DeviceProfile _profile;
    private readonly WorldOptions _options;
    private readonly string _test;
    private WebService? _service;
    private HeldPort? _blockedPort;
    private Uri _address;

    public PlayerWithService(
        DeviceProfile? profile = null,
        string language = "en",
        bool dark = false,
        bool online = true,
        [CallerMemberName] string test = ""
    )
    {
        _profile = profile ?? DeviceProfile.PhoneShort;
        _options = new()
        {
            Language = language,
            Dark = dark,
            Reachability = Reachability.Local,
        };
        _test = test;
        _service = StartServiceOn(0);
        _address = _service.Address;
        if (!online)
            StopService();
        Run = Begin(null);
    }

    public TestRun Run { get; private set; }
    public int Port => _address.Port;
    public static AwardsManager Awards => AwardsManager.Instance!;
    public static string User => ProjectContext.GetInstance<IKivoAppController>()!.Euid;

    /// <summary>
    /// Gives the player the awards of eight months. Three months are incomplete, and one prize has not been seen yet.
    /// </summary>
    public void ClaimAwards()
    {
        (uint Month, int Days, int Done)[] months =
        [
            (202603, 31, 15),
            (202602, 28, 28),
            (202601, 31, 31),
            (202512, 31, 31),
            (202511, 30, 22),
            (202510, 31, 31),
            (202509, 30, 4),
            (202508, 31, 31),
        ];
        Awards.ClaimAwards(
            months.Select(month => new ClaimAwardModel(
                month.Month,
                AwardType.Challenge,
                isSyncRequired: month.Done == month.Days
            )),
            saveAwardsData: true
        );
        Awards.SetChallengeAwardsValues(
            months.Select(month => new ChallengeAwardValueModel(month.Month, month.Done, month.Days))
        );
        (uint Id, string Day)[] prizes =
        [
            (2_001_141, "2026-03-08"),
            (1_000_512, "2026-02-12"),
            (1_000_504, "2026-01-30"),
            (2_001_022, "2025-12-14"),
            (2_000_903, "2025-09-21"),
            (1_000_413, "2025-09-12"),
            (2_000_854, "2025-08-17"),
        ];
        Awards.ClaimAwards(
            prizes.Select(
                (prize, i) =>
                    new ClaimAwardModel(
                        prize.Id,
                        AwardType.Event,
                        true,
                        DateTime.Parse(prize.Day, System.Globalization.CultureInfo.InvariantCulture),
                        isWatched: i > 0
                    )
            ),
            saveAwardsData: true
        );
    }

    public void StopService()
    {
        if (_service is null)
            return;
        _service.Dispose();
        _service = null;
        _blockedPort = new(_address.Port);
    }

    public void StartService()
    {
        _blockedPort?.Dispose();
        _service = StartServiceOn(_address.Port);
    }

    /// <summary>Deletes all data about players from the service.</summary>
    public void ClearService() => Array.ForEach(Directory.GetFiles(_serviceData), File.Delete);

    /// <summary>Restarts the game with the files that are saved at this moment, as if it had been killed.</summary>
    /// <param name="error">Expected error in the log of the next start.</param>
    public void KillAndRestart(string? error = null)
    {
        var left = Directory.CreateTempSubdirectory("kivo-killed").FullName;
        Run.World.Files.Finish();
        Copy(Run.World.Files.Home, left);
        Run.Dispose();
        Run = Begin(left, error);
        Directory.Delete(left, recursive: true);
    }

    /// <summary>Requests the player's awards directly from the service.</summary>
    public (uint Id, ulong ObtainedAt)[] GetAwardsOfService()
    {
        using var client = new HttpClient { BaseAddress = _address };
        client.DefaultRequestHeaders.Add("x-kivo-euid", User);
        var answer = client.GetByteArrayAsync("profile/api/v1/awards").GetAwaiter().GetResult();
        return
        [
            .. UserAwardsResponseModelGeneratedContainer
                .DeserializeContainer(answer)
                .Awards.Select(award => (award.Id, award.ObtainedAt)),
        ];
    }

    public void Dispose()
    {
        Run.Dispose();
        StopService();
        _blockedPort?.Dispose();
        Directory.Delete(_serviceData, recursive: true);
    }

    private WebService StartServiceOn(int port)
    {
        var service = new WebService(
            new()
            {
                DataFolder = _serviceData,
                Port = port,
                Time = new Noon(),
                OnError = problem => Console.Error.WriteLine(problem),
            }
        );
        service.Start().GetAwaiter().GetResult();
        return service;
    }

    private TestRun Begin(string? files, string? error = null)
    {
        var run = TestRun.Start(
            world =>
            {
                if (files is not null)
                    Copy(files, world.Files.Home);
                new ChessApp { Features = new(Tournaments: true, Service: _address) }.Begin(world);
            },
            _profile,
            "2026-03-19 12:00",
            _options,
            _test
        );
        if (error is not null)
            run.ExpectError(error);
        // Skips the tutorial, with which the first start of a new player begins.
        ProjectContext.GetGlobalContext().TypeBound += static type =>
        {
            if (type == typeof(ProgressProvider))
                ProjectContext.GetInstance<TutorialDataProvider>()!.TutorialCompleted = true;
        };
        if (files is null)
            run.Tap("Consent/Safe/Page/Answers/Yes");
        run.Until(() => run.Scene == "Menu");
        Awards.SetOptions(ActiveOptions.Challenges | ActiveOptions.Events);
        run.Seconds(1);
        return run;
    }

    private static void Copy(string from, string to)
    {
        foreach (var file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
        {
            var target = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            try
            {
                File.Copy(file, target, overwrite: true);
            }
            catch (IOException) { } // the game is writing this file at the moment
        }
    }

    private sealed class Noon : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => _now;

        public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;
    }
}
