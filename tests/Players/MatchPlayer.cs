using System.Runtime.CompilerServices;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Desktop;
using KivoChess.Engine;
using KivoChess.Game;

namespace KivoChess.Players;

/// <summary>Plays through the screen, with a finger. It sees the board as the game knows it, and touches only what a player can touch.</summary>
public sealed class MatchPlayer(TestRun run, int seed = 1)
{
    private static readonly string[] _choices = ["Queen", "Knight", "Bishop", "Rook"];

    public TestRun Run { get; } = run;
    public Random Random { get; } = new(seed);

    /// <summary>From 0 to 10; how well the player plays.</summary>
    public int Strength { get; set; } = 10;

    public KivoChessGameGUI Board => Run.World.First<KivoChessGameGUI>()!;
    public ChessGame Game => Board.Game;
    public List<SerializedMove> Moves => Service<GameManager>().Game!.Moves;
    public static T Service<T>() where T : class => ProjectContext.Service<T>();

    public bool IsAsked => Run.Shown<PromotionPopup>();
    public bool IsOver => Run.Shown<RoundEndWindowView>() || Run.Shown<WinScreenView>();
    public bool MayMove => Run.Scene == "Game" && Board is { HasGameStarted: true, IsPlayerTurn: true } && Service<GameInputManager>().State is GameInputState.Idle or GameInputState.PieceSelection;

    /// <summary>The app for a player who has learned to play, up to its menu.</summary>
    /// <param name="ratings">Whether the game asks for ratings, which is switched off where it ships.</param>
    public static TestRun Start(DeviceProfile? profile = null, WorldOptions? options = null, bool ads = false, bool ratings = false, [CallerMemberName] string test = "")
    {
        var run = TestRun.Start(world =>
        {
            if (ratings) SwitchRatingsOn(world);
            new SettingsStore().SetValue(DataKeys.PlayerAvatarIndex, 1);
            new ChessApp { Ads = ads }.Begin(world);
        }, profile ?? DeviceProfile.PhoneShort, options: options, test: test);
        SkipLesson();
        run.Tap("Consent/Safe/Page/Answers/No");
        return run;
    }

    /// <summary>The same for a player who belongs to those that try out another way to play.</summary>
    public static TestRun Start(NewModesType type, [CallerMemberName] string test = "") =>
        Start(new(), "config", $$"""{ "ab_newmodes_enabled": {{(int)type}} }""", test);

    /// <summary>The same on a device whose owner has written something into one of its files.</summary>
    public static TestRun Start(ChessApp app, string file, string content, [CallerMemberName] string test = "")
    {
        var run = TestRun.Start(world =>
        {
            WriteDeviceFile(world, file, content);
            app.Begin(world);
        }, test: test);
        SkipLesson();
        run.Tap("Consent/Safe/Page/Answers/No");
        run.Until(() => run.Scene == "Menu");
        return run;
    }

    /// <summary>Lets the game ask for ratings. Called before the app begins.</summary>
    public static void SwitchRatingsOn(World world) => WriteDeviceFile(world, "config", """{ "rate_us_enabled": 1 }""");

    private static void WriteDeviceFile(World world, string file, string content)
    {
        var folder = Directory.CreateDirectory(Path.Combine(world.Files.Data, "device"));
        File.WriteAllText(Path.Combine(folder.FullName, file + ".json"), content);
    }

    /// <summary>
    /// A new player's first start leads into the lesson. Called after the app has begun, this makes it lead to the menu, as every
    /// start does for those who have learned to play.
    /// </summary>
    public static void SkipLesson() => ProjectContext.GetGlobalContext().TypeBound += static type =>
    {
        // Earlier, the progress would take the player for one of the first version's, and open every difficulty.
        if (type == typeof(ProgressProvider)) Service<TutorialDataProvider>().TutorialCompleted = true;
    };

    public void StartFromMenu(string button = "NewGame")
    {
        Run.Until(() => Run.Scene == "Menu");
        if (button == "NewGame") StartNewGame(Run);
        else Run.Tap(button);
        Run.Until(() =>
        {
            if (Run.World.Root.Find("Kept/Advert/Safe/Close") is { ActiveInTree: true } close) Run.Tap(close);
            return Run.Scene == "Game";
        });
        Run.Seconds(0.5);
    }

    /// <summary>From the menu, where no match is saved, to the moment at which the game is on its way.</summary>
    public static void StartNewGame(TestRun run, string level = "Easy")
    {
        run.Tap("Sheet/NewGame");
        if (Service<StartNewModeGameCommand>().IsNewMode) return;       // nothing is left to choose
        run.Tap($"Levels/{level}");
        run.Tap("Sheet/Play");
    }

    /// <summary>Goes on with a match that was saved earlier, in this position.</summary>
    public void StartFrom(string fen, int won = 0, int lost = 0, int toWin = 3, DifficultyType difficulty = DifficultyType.Easy, GameMode mode = GameMode.Default, params List<SerializedMove> moves)
    {
        Run.Until(() => Run.Scene == "Menu");
        Service<IDataProvider>().SetValue(DataKeys.MatchSave,
            new MatchSave { WinsToEnd = toWin, PlayerWins = won, AIWins = lost, DifficultyType = difficulty, BotAvatarId = 36, GameMode = mode });
        GoOnWith(fen, moves);
    }

    /// <summary>Puts this position in the place of the round that was saved, and goes on with the match.</summary>
    public void GoOnWith(string fen, params List<SerializedMove> moves)
    {
        var saves = Service<IDataProvider>();
        saves.SetValue(DataKeys.GameSave, new GameSave { StartingFen = fen, Moves = moves, Level = -1, ManualIndex = -1, Balance = "empty" });
        Service<GameModeController>().RequestGameStart(new DefaultGameData(saves.GetValue<MatchSave?>(DataKeys.MatchSave, null)?.GameMode ?? GameMode.Default));
        Run.Until(() => Run.Scene == "Game");
        Run.Seconds(0.5);
    }

    /// <summary>Waits for a feature's level, and for the first move in it.</summary>
    public static MatchPlayer ComeToBoard(TestRun run)
    {
        run.Until(() => run.Scene == "Game");
        var player = new MatchPlayer(run);
        run.Seconds(0.5);
        if (!player.MayMove) player.Touch(ChessSquare.Parse("d5"));     // a hint for newcomers lies over the game
        run.Until(() => player.MayMove);
        return player;
    }

    public void Touch(ChessSquare square) => Run.Tap(BoardPlaces.Centre(square));

    public static bool IsToConfirm => Service<MoveConfirmProvider>().IsAnswerAwaited;

    /// <summary>Waits for the player's turn, makes a move, and confirms it.</summary>
    public void Move()
    {
        Run.Until(() => MayMove || IsOver);
        if (IsOver) return;
        if (Board.SelectedPiece is { } selected) Touch(selected);
        Move(new ChessGameAI(new(Strength), Game.ChessPosition).AITurnToMove()!.Value);
        Confirm();
    }

    /// <summary>A move that ends the round at once asks for nothing.</summary>
    public void Confirm()
    {
        Run.Until(() => IsToConfirm || !Board.IsPlayerTurn || !Board.HasGameStarted);
        if (IsToConfirm) Run.Tap("Answers/Confirm");
    }

    public void Move(ChessMove move)
    {
        Touch(move.Start);
        Touch(move.End);
        if (Game.Board[move.Start] is not { IsPawn: true } || move.End.Row != ChessRow.Eight || Board.State.Promotion is null) return;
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
