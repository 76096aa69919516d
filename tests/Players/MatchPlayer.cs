using System.Runtime.CompilerServices;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Desktop;
using KivoChess.Engine;
using KivoChess.Game;

namespace KivoChess.Players;

/// <summary>Plays matches by touch. Reads the board from the game, but touches only what a player can touch.</summary>
public sealed class MatchPlayer(TestRun run, int seed = 1)
{
    private static readonly string[] _choices = ["Queen", "Knight", "Bishop", "Rook"];

    public TestRun Run { get; } = run;
    public Random Random { get; } = new(seed);

    /// <summary>How well the player plays, from 0 to 10.</summary>
    public int Strength { get; set; } = 10;

    public KivoChessGameGUI Board => Run.World.First<KivoChessGameGUI>()!;
    public ChessGame Game => Board.Game;
    public List<SerializedMove> Moves => Service<GameManager>().Game!.Moves;

    public static T Service<T>()
        where T : class => ProjectContext.Service<T>();

    public bool IsAsked => Run.Shown<PromotionPopup>();
    public bool IsOver => Run.Shown<RoundEndWindowView>() || Run.Shown<WinScreenView>();
    public bool MayMove =>
        Run.Scene == "Game"
        && Board is { HasGameStarted: true, IsPlayerTurn: true }
        && Service<GameInputManager>().State is GameInputState.Idle or GameInputState.PieceSelection;

    /// <summary>
    /// Starts the app for a player who has completed the tutorial, and answers the question about consent.
    /// </summary>
    /// <param name="ratings">Whether the game asks for ratings. The shipped configuration switches this off.</param>
    public static TestRun Start(
        DeviceProfile? profile = null,
        WorldOptions? options = null,
        bool ads = false,
        bool ratings = false,
        [CallerMemberName] string test = ""
    )
    {
        var run = TestRun.Start(
            world =>
            {
                if (ratings)
                    SwitchRatingsOn(world);
                new SettingsStore().SetValue(DataKeys.PlayerAvatarIndex, 1);
                new ChessApp { Ads = ads }.Begin(world);
            },
            profile ?? DeviceProfile.PhoneShort,
            options: options,
            test: test
        );
        SkipLesson();
        run.Tap("Consent/Safe/Page/Answers/No");
        return run;
    }

    /// <summary>Starts the app in one of the variants that are tested with some of the players.</summary>
    public static TestRun Start(NewModesType type, [CallerMemberName] string test = "") =>
        Start(new(), "config", $$"""{ "ab_newmodes_enabled": {{(int)type}} }""", test);

    /// <summary>Starts the app with this content in one of the device's files.</summary>
    public static TestRun Start(ChessApp app, string file, string content, [CallerMemberName] string test = "")
    {
        var run = TestRun.Start(
            world =>
            {
                WriteDeviceFile(world, file, content);
                app.Begin(world);
            },
            test: test
        );
        SkipLesson();
        run.Tap("Consent/Safe/Page/Answers/No");
        run.Until(() => run.Scene == "Menu");
        return run;
    }

    /// <summary>Lets the game ask for ratings. Called before the app starts.</summary>
    public static void SwitchRatingsOn(World world) => WriteDeviceFile(world, "config", """{ "rate_us_enabled": 1 }""");

    private static void WriteDeviceFile(World world, string file, string content)
    {
        var folder = Directory.CreateDirectory(Path.Combine(world.Files.Data, "device"));
        File.WriteAllText(Path.Combine(folder.FullName, file + ".json"), content);
    }

    /// <summary>
    /// Makes the first start lead to the menu instead of the tutorial. Called after the app has started.
    /// </summary>
    public static void SkipLesson() =>
        ProjectContext.GetGlobalContext().TypeBound += static type =>
        {
            // The tutorial counts as completed only now. Otherwise every difficulty would be unlocked, as for players
            // of the first version.
            if (type == typeof(ProgressProvider))
                Service<TutorialDataProvider>().TutorialCompleted = true;
        };

    public void StartFromMenu(string button = "NewGame")
    {
        Run.Until(() => Run.Scene == "Menu");
        if (button == "NewGame")
            StartNewGame(Run);
        else
            Run.Tap(button);
        Run.Until(() =>
        {
            if (Run.World.Root.Find("Kept/Advert/Safe/Close") is { ActiveInTree: true } close)
                Run.Tap(close);
            return Run.Scene == "Game";
        });
        Run.Seconds(0.5);
    }

    /// <summary>
    /// Starts a game from the menu. There must be no saved match, because the menu would continue it. Returns while the
    /// scene is still loading.
    /// </summary>
    public static void StartNewGame(TestRun run, string level = "Easy")
    {
        run.Tap("Sheet/NewGame");
        if (Service<StartNewModeGameCommand>().IsNewMode)
            return; // these variants of the game have no difficulty to choose
        run.Tap($"Levels/{level}");
        run.Tap("Sheet/Play");
    }

    /// <summary>Continues a saved match in this position.</summary>
    public void StartFrom(
        string fen,
        int won = 0,
        int lost = 0,
        int toWin = 3,
        DifficultyType difficulty = DifficultyType.Easy,
        GameMode mode = GameMode.Default,
        params List<SerializedMove> moves
    )
    {
        Run.Until(() => Run.Scene == "Menu");
        Service<IDataProvider>()
            .SetValue(
                DataKeys.MatchSave,
                new MatchSave
                {
                    WinsToEnd = toWin,
                    PlayerWins = won,
                    AIWins = lost,
                    DifficultyType = difficulty,
                    BotAvatarId = 36,
                    GameMode = mode,
                }
            );
        GoOnWith(fen, moves);
    }

    /// <summary>Replaces the saved round with this position, and continues the match.</summary>
    public void GoOnWith(string fen, params List<SerializedMove> moves)
    {
        var saves = Service<IDataProvider>();
        saves.SetValue(
            DataKeys.GameSave,
            new GameSave
            {
                StartingFen = fen,
                Moves = moves,
                Level = -1,
                ManualIndex = -1,
                Balance = "empty",
            }
        );
        Service<GameModeController>()
            .RequestGameStart(
                new DefaultGameData(saves.GetValue<MatchSave?>(DataKeys.MatchSave, null)?.GameMode ?? GameMode.Default)
            );
        Run.Until(() => Run.Scene == "Game");
        Run.Seconds(0.5);
    }

    /// <summary>Waits until a level, such as one of an event, has started and the player can move.</summary>
    public static MatchPlayer ComeToBoard(TestRun run)
    {
        run.Until(() => run.Scene == "Game");
        var player = new MatchPlayer(run);
        run.Seconds(0.5);
        if (!player.MayMove)
            player.Touch(ChessSquare.Parse("d5")); // a tooltip for new players covers the board
        run.Until(() => player.MayMove);
        return player;
    }

    public void Touch(ChessSquare square) => Run.Tap(BoardPlaces.Centre(square));

    public static bool IsToConfirm => Service<MoveConfirmProvider>().IsAnswerAwaited;

    /// <summary>Waits for the player's turn, makes a move and confirms it.</summary>
    public void Move()
    {
        Run.Until(() => MayMove || IsOver);
        if (IsOver)
            return;
        if (Board.SelectedPiece is { } selected)
            Touch(selected);
        Move(new ChessGameAI(new(Strength), Game.ChessPosition).AITurnToMove()!.Value);
        Confirm();
    }

    /// <summary>Confirms the move, unless it has already ended the round.</summary>
    public void Confirm()
    {
        Run.Until(() => IsToConfirm || !Board.IsPlayerTurn || !Board.HasGameStarted);
        if (IsToConfirm)
            Run.Tap("Answers/Confirm");
    }

    public void Move(ChessMove move)
    {
        Touch(move.Start);
        Touch(move.End);
        if (
            Game.Board[move.Start] is not { IsPawn: true }
            || move.End.Row != ChessRow.Eight
            || Board.State.Promotion is null
        )
            return;
        Run.Until(() => IsAsked);
        Run.Tap(_choices[Random.Next(_choices.Length)]);
    }

    public void Leave()
    {
        Run.Tap("NavBar/Back");
        Run.Until(() => Run.Scene == "Menu");
    }

    public void PlayRound()
    {
        for (var moves = 0; !IsOver; moves++)
        {
            Assert.True(moves < 400, Game.ChessPosition.FEN);
            Move();
        }
    }
}
