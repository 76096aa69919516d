/*
 * Checks how panels of features, called widgets, join the result screen: when they appear and take
 * input, where they are placed, and how they wait for popups. Most tests add a widget to
 * ResultWidgetTemplates before the match ends and let ResultPlayer or MatchPlayer finish it; the
 * first opens the result screen directly with two widgets. The nested Widget class stands in for a
 * real panel and records whether it was launched and subscribed. Other tests check when the popups
 * for a new difficulty and for ratings may appear.
 */
using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Offers;
using KivoChess.Ui;

namespace KivoChess.Game.Tests;

public sealed class ResultWidgetTemplatesTests
{
    [Fact]
    public void Widgets_appear_below_the_result_before_it_takes_input()
    {
        using var run = MatchPlayer.Start();
        new MatchPlayer(run).StartFrom("6k1/5ppp/8/8/8/8/5PPP/3R2K1 w - - 0 1");
        List<AbstractWidgetController> widgets = [CreateWidget("First"), CreateWidget("Second")];
        ResultPlayer
            .Service<WindowsManager>()
            .Open<WinScreenController, WinScreenSettings>(
                new(
                    GameMode.LiveOps,
                    widgets,
                    MatchPlayer.Service<GameManager>().Match!,
                    ChessGameFinishType.Checkmate,
                    KivoChessGameWinner.Player,
                    NeedAnimation: true,
                    DifficultyType.None,
                    IsNewModes: false,
                    IsTutorial: false
                )
            );
        var root = run.Find<Node>("Content/Widgets");

        // After 2.9 seconds the first widget has begun to show and the second has not. If the
        // timing of the result's animation changes, these numbers have to follow.
        run.Seconds(1.6 + 0.6 + 0.6 + 0.1);
        Assert.Equal(
            (true, false),
            (root.Children[0].Get<Group>()!.Opacity > 0, root.Children[1].Get<Group>()!.Opacity > 0)
        );
        // A widget that is already visible must not take input while the others are still
        // appearing.
        Assert.False(root.Children[0].Get<Widget>()!.IsSubscribed);
        // By 4.1 seconds in all, both widgets must be opaque and subscribed.
        run.Seconds(1.2);
        Assert.All(root.Children, static child =>
            Assert.True(child is { Active: true } && child.Get<Widget>() is { IsSubscribed: true, Group.Opacity: 1 })
        );

        // The content is higher than the screen now and can be scrolled.
        var menu = run.Find<Box>("Content/Main");
        var before = menu.WorldPosition.Y;
        run.Drag(run.Find<Box>("Preview/Level").WorldPosition, new System.Numerics.Vector2(0, 200));
        run.Seconds(1);
        // World height grows upwards, so dragging up by 200 must raise the menu button.
        Assert.True(menu.WorldPosition.Y > before);
        run.ComparePicture("result-widgets");
        // A tap on the moved button shows that it still works after scrolling.
        run.Tap(menu);
        run.Until(() => run.Scene == "Menu");
    }

    [Theory]
    [InlineData("phone-short", true)]
    [InlineData("tablet", false)]
    public void On_phones_a_widget_can_replace_the_board(string device, bool isTaken)
    {
        using var run = MatchPlayer.Start(DeviceProfile.Named(device));
        run.Until(() => run.Scene == "Menu");
        var widget = CreateWidget("Table");
        widget.TakesPlace = true;
        MatchPlayer.Service<ResultWidgetTemplates>().Add(widget);
        new ResultPlayer(run).PlayTo(Ending.Won);
        run.Until(() => run.World.First<Widget>() is { WasLaunched: true });
        run.Seconds(0.5);
        var shown = run.World.First<Widget>()!;
        // On the phone the widget sits in Preview and the level there is invisible (opacity 0). On
        // the tablet it sits elsewhere and the level stays opaque (1).
        Assert.Equal(
            (isTaken, isTaken ? 0f : 1f),
            (shown.Node.Parent!.Name == "Preview", run.Find<Group>("Preview/Level").Opacity)
        );
        run.ComparePicture($"result-block-{device}");
    }

    /// <summary>
    /// Tests a result with a single button, as after a level. Below it is a feature's panel, such as a leaderboard.
    /// </summary>
    [Fact]
    public void A_widget_does_not_touch_a_single_button_above_it()
    {
        using var run = MatchPlayer.Start(DeviceProfile.Tablet);
        run.Until(() => run.Scene == "Menu");
        MatchPlayer.Service<ResultWidgetTemplates>().Add(CreateWidget("Table"));
        new ResultPlayer(run).PlayTo(Ending.Won);
        // The usual buttons are replaced while the result is still appearing, before the widget is
        // launched.
        run.World.First<WinScreenView>()!
            .SetButtons(new(new WinScreenButtonConfig("win_screen_continue", IsTransparent: false, static () => { })));
        run.Until(() => run.World.First<Widget>() is { WasLaunched: true });
        Assert.True(
            Edge(run.Find<Box>("Content/Next"), bottom: true) > Edge(run.Find<Box>("Widgets/Table"), bottom: false)
        );

        // Gives the height of a box's edge in the world, where boxes with different parents can be
        // compared. The button's bottom must be higher than the widget's top.
        static float Edge(Box box, bool bottom) =>
            System.Numerics.Vector2.Transform(new(0, bottom ? box.Rect.Bottom : box.Rect.Top), box.ToWorld).Y;
    }

    /// <summary>The first match begins with the tutorial, but its result also shows the panels of features.</summary>
    [Fact]
    public void The_result_of_the_first_match_shows_widgets_too()
    {
        using var run = MatchPlayer.Start();
        run.Until(() => run.Scene == "Menu");
        MatchPlayer.Service<ResultWidgetTemplates>().Add(CreateWidget("Table"));
        var player = new MatchPlayer(run);
        // With two rounds already won, the mate on d8 finishes the match and not just a round.
        player.StartFrom("6k1/5ppp/8/8/8/8/5PPP/3R2K1 w - - 0 1", won: 2, mode: GameMode.Tutorial);
        player.Move(new(ChessSquare.D1, ChessSquare.D8));
        run.Until(() => run.World.First<Widget>() is { WasLaunched: true });
    }

    /// <summary>
    /// Both answers are tried, because they lead to the rating question by different ways.
    /// </summary>
    [Theory]
    [InlineData("Refuse")]
    [InlineData("Confirm")]
    public void A_widget_replaces_the_board_only_after_all_popups(string answer)
    {
        using var run = MatchPlayer.Start(ratings: true);
        run.Until(() => run.Scene == "Menu");
        var widget = CreateWidget("Table");
        widget.TakesPlace = true;
        MatchPlayer.Service<ResultWidgetTemplates>().Add(widget);
        for (var i = 0; i < 4; i++)
            // With the next win the game asks for a rating.
            MatchPlayer.Service<GameModeController>().OnLevelCompleted(null);
        // A beginner's win unlocks a difficulty, and it is also the fifth win, so both popups are
        // due after the same match.
        new ResultPlayer(run) { IsBeginner = true }.PlayTo(Ending.Won);
        run.Until(() => run.Shown<DifficultyUnlockedWindow>());
        IsBehind();
        run.Tap($"DifficultyUnlocked/Frame/Card/{answer}");
        IsBehind();
        // One of the answers can open the game options, which have to be left before the result
        // can go on to the rating question.
        if (run.Shown<GameOptionsView>())
            run.Back();
        run.Until(() => run.Shown<RateUsWindowView>());
        IsBehind();
        run.Tap("RateUs/Frame/Card/No");
        run.Until(() => run.World.First<Widget>() is { WasLaunched: true });

        void IsBehind()
        {
            // An added widget is not found in the world until the result shows it, so after three
            // seconds null means that it is still waiting.
            run.Seconds(3);
            Assert.Null(run.World.First<Widget>());
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_popup_for_a_new_difficulty_waits_until_the_player_returns_to_the_result(bool isNextGame)
    {
        using var run = MatchPlayer.Start();
        new ResultPlayer(run) { IsBeginner = true }.PlayTo(Ending.Won);
        // The result must accept taps first, or the next step could not cover or leave it.
        run.Until(() => run.CanTap("Content/Next"));
        // The result is left for the next game in one case, and covered by the settings in the
        // other. Neither may show the popup, and going back must bring it.
        if (isNextGame)
            run.Tap("Content/Next");
        else
            ResultPlayer.Service<WindowsManager>().Open<SettingsScreenVc>(isPopup: true);
        run.Seconds(4);
        Assert.False(run.Shown<DifficultyUnlockedWindow>());
        run.Back();
        run.Until(() => run.Shown<DifficultyUnlockedWindow>());
    }

    [Fact]
    public void A_missed_question_about_ratings_does_not_appear_after_a_lost_match()
    {
        using var run = MatchPlayer.Start();
        run.Until(() => run.Scene == "Menu");
        for (var i = 0; i < 4; i++)
            MatchPlayer.Service<GameModeController>().OnLevelCompleted(null);
        new ResultPlayer(run).PlayTo(Ending.Won);
        // The tap leaves the result of the fifth win for the menu, which the second PlayTo needs
        // before it can start.
        run.Tap("Content/Main");
        new ResultPlayer(run).PlayTo(Ending.Lost);
        run.Seconds(5);
        Assert.False(run.Shown<RateUsWindowView>());
    }

    /// <summary>
    /// Builds a widget that starts out inactive, so the result has to switch it on. The Group is
    /// needed because Widget.Group looks it up on the node and the result fades it.
    /// </summary>
    internal static Widget CreateWidget(string name)
    {
        var box = new Box(name) { Active = false, ExtraSize = new(327, 120) };
        box.Add<Image>().Radius = 16;
        box.Add<Group>();
        return box.Add<Widget>();
    }

    /// <summary>
    /// A minimal panel whose state the tests can read. Showing and hiding only raise the events, so
    /// any visible change comes from the result screen.
    /// </summary>
    internal sealed class Widget : AbstractWidgetController
    {
        public override event Action? OnShow;
        public override event Action? OnHide;
        public bool IsSubscribed { get; private set; }
        public bool WasLaunched { get; private set; }

        [Authored]
        public bool TakesPlace { get; set; }
        public override bool ReplacesBoardOnPhone => TakesPlace;
        public override Group Group => Node.Get<Group>()!;
        public override Box ContentParent => Box;

        public override void Subscribe() => IsSubscribed = true;

        public override void Unsubscribe() => IsSubscribed = false;

        public override void Show() => OnShow?.Invoke();

        public override void Hide() => OnHide?.Invoke();

        /// <summary>
        /// Completes at once, so the result never waits for this widget. WasLaunched is set first,
        /// so it is already true for whatever the callback does.
        /// </summary>
        public override void LaunchAnimation(Action? onComplete)
        {
            WasLaunched = true;
            onComplete?.Invoke();
        }
    }
}
