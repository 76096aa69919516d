/*
 * Drives a window that lists rows and shows a page of details for the selected one. SampleApp acts
 * as the owner of the window: it builds three rows with lines between them, opens the window and
 * collects in Told what the window and its pages report. Each SamplePage receives a callback
 * through OnInit that adds the number of its row. The tests therefore check the order of events by
 * comparing slices of Told.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Spares.Tests;

/// <summary>Checks a window with a list of rows, and with a page of details for each row.</summary>
public sealed class MeWindowControllerTests
{
    [Fact]
    public void On_a_phone_details_slide_over_the_list_and_the_back_key_closes_them_first()
    {
        using var run = WindowsRun.Start("templates/spares/catalogue", DeviceProfile.Phone);
        var app = new SampleApp(run);
        run.Tap(app.Row(2));
        run.Tap(new System.Numerics.Vector3(0.1f, 0.1f, 0)); // a tap during the animation must have no effect
        run.Seconds(0.5);
        // There is only one "tap", so the second touch caused neither a sound nor another page.
        Assert.Equal(["tap", "page 2 shown", "page 2 on"], app.Told);
        run.ComparePicture("me-phone-details");
        run.BackTwice(); // the second press must have no effect, because the window is already closing
        run.Seconds(0.5);
        run.Tap(app.Row(1));
        run.Seconds(0.5);
        run.Tap("Details/Header/Back");
        run.Seconds(0.5);
        run.Back();
        // The first three entries were checked above. A back press closes the page while one is
        // open, and only the last press, which finds no page, reaches OnBack.
        Assert.Equal(
            [
                "tap",
                "page 2 off",
                "page 2 hidden",
                "tap",
                "page 1 shown",
                "page 1 on",
                "tap",
                "page 1 off",
                "page 1 hidden",
                "tap",
                "back",
            ],
            app.Told[3..]
        );
    }

    [Fact]
    public void On_a_tablet_details_stay_beside_the_list_after_a_rotation()
    {
        using var run = WindowsRun.Start("templates/spares/catalogue", DeviceProfile.Tablet);
        var app = new SampleApp(run);
        // A tablet shows the first page without a tap. On a phone nothing has been told at this
        // point.
        Assert.Equal(["page 1 shown", "page 1 on"], app.Told);
        run.Tap(app.Row(3));
        // The old page is switched off and hidden before the new one is shown.
        Assert.Equal(["tap", "page 1 off", "page 1 hidden", "page 3 shown", "page 3 on"], app.Told[2..]);
        run.Rotate();
        run.Frames(5);
        // The list takes 31.3 % of 1194, about 373.7, and may differ by one unit.
        Assert.Equal(0.313f * 1194, run.Find<Box>("Me/List").Size.X, 1f);
        run.ComparePicture("me-tablet");

        run.World.First<WindowsManager>()!.Back();
        run.Seconds(0.5);
        // Drops what closing has reported, so that only the new window is compared. It starts with
        // page 1 again, although row 3 was selected last.
        app.Told.Clear();
        app.Open();
        Assert.Equal(["page 1 shown", "page 1 on"], app.Told);
    }

    [Fact]
    public void Pages_with_their_own_animations_never_overlap()
    {
        using var run = WindowsRun.Start("templates/spares/catalogue", DeviceProfile.Tablet);
        var app = new SampleApp(run, "spares/me-page-moving");
        app.Told.Clear();
        run.Tap(app.Row(2));
        run.Tap(app.Row(3)); // while the first page is still closing
        run.Seconds(1);
        // The second tap is recorded before page 1 is hidden, so the selection changes while that
        // page is still closing. Page 2 is then skipped altogether.
        Assert.Equal(["tap", "page 1 off", "tap"], app.Told[..3]);
        Assert.Equal(["page 3 shown", "page 3 on"], app.Told[^2..]);
        Assert.DoesNotContain("page 2 shown", app.Told);
        Assert.Single(run.World.All<SamplePage>(), static page => page.On);
    }

    [Fact]
    public void Lines_are_shown_only_between_two_visible_rows()
    {
        using var run = WindowsRun.Start("templates/spares/catalogue", DeviceProfile.Phone);
        var app = new SampleApp(run);
        Assert.Equal("1 - 2 - 3", app.List);
        Assert.Equal([Corners.Top, Corners.None, Corners.Bottom], app.Corners);
        // Without the last row, the line above it must go too.
        app.Hidden = 3;
        app.Update();
        Assert.Equal("1 - 2", app.List);
        // Row 2 has a line on each side. Only one of them may remain between rows 1 and 3.
        app.Hidden = 2;
        app.Update();
        Assert.Equal("1 - 3", app.List);
        Assert.Equal([Corners.Top, Corners.Bottom], app.Corners);
        app.Hidden = 0;
        app.Update();
        Assert.Equal("1 - 2 - 3", app.List);
    }

    private sealed class SampleApp : IMeWindowAppStateSender
    {
        private readonly TestRun _run;
        private readonly MeWindowElementsSettings _elements;

        /// <summary>
        /// Builds five settings in one group: row, line, row, line, row. The callbacks read Hidden
        /// and Told when they are called, not now, so a test can change Hidden later and then call
        /// Update.
        /// </summary>
        public SampleApp(TestRun run, string page = "spares/me-page")
        {
            _run = run;
            var (row, line) = (Load<MeWindowControl>("spares/me-row"), Load<MeWindowControl>("spares/me-line"));
            List<MeWindowElementSettingsBase> all = [];
            for (var i = 1; i <= 3; i++)
            {
                // Each callback needs its own copy. The loop variable is shared by all passes and
                // would be 4 by the time the callbacks run.
                var number = i;
                if (i > 1)
                    all.Add(new() { ControlTemplate = line, GroupId = 1 });
                // The action in ContentSettings arrives as the data of SamplePage.OnInit, which
                // casts it back to the same type, so both types must change together.
                all.Add(
                    new()
                    {
                        ControlTemplate = row,
                        GroupId = 1,
                        LocalizationKeyTitle = "about_website",
                        LocalizationKeyContentTitle = "about_title",
                        Sprite = Load<Picture>("icons/cup"),
                        ContentSettings = (Action<string>)(what => Told.Add($"page {number} {what}")),
                        GetContentTemplateFunc = _ => Load<SamplePage>(page),
                        GetControlAvailabilityFunc = _ => Hidden != number,
                    }
                );
            }
            _elements = new(all[0], all);
            Open();
        }

        /// <summary>
        /// Raised by Update to make the window ask again which rows are available.
        /// </summary>
        public event Action? RequestUpdate;
        /// <summary>
        /// Initialized before the body of the constructor runs, because on a tablet pages already
        /// report while Open is running.
        /// </summary>
        public List<string> Told { get; } = [];
        /// <summary>
        /// Number of the row to hide. Rows count from 1, so 0 hides none.
        /// </summary>
        public int Hidden { get; set; }

        /// <summary>
        /// Read from the tree at each access and in the order of the children, so the result
        /// follows the latest Update.
        /// </summary>
        private IEnumerable<MeWindowControl> Controls =>
            _run.Find<Node>("List/Rows")
                .Children.Select(node => node.Get<MeWindowControl>()!)
                .Where(control => control.IsShown);
        /// <summary>
        /// Shows rows as numbers and lines as dashes. Rows and lines alternate in the settings, so
        /// rows have the indexes 0, 2 and 4, and the last one gives 4 / 2 + 1 = 3.
        /// </summary>
        public string List =>
            string.Join(
                ' ',
                Controls.Select(control =>
                    control is MeWindowControlButton
                        ? $"{_elements.ElementsList.IndexOf(control.Model.Settings) / 2 + 1}"
                        : "-"
                )
            );
        public IEnumerable<Corners> Corners =>
            Controls.OfType<MeWindowControlButton>().Select(button => button.Node.Get<Image>()!.Rounded);

        /// <summary>
        /// Counts visible rows only: while row 2 is hidden, Row(2) returns the third one.
        /// </summary>
        public MeWindowControlButton Row(int number) => Controls.OfType<MeWindowControlButton>().ElementAt(number - 1);

        /// <summary>
        /// Opens a window with this object as its owner and waits half a second, so that callers
        /// find it at rest.
        /// </summary>
        public void Open()
        {
            _run.World.First<WindowsManager>()!
                .Open<MeWindowController, MeWindowSettings>(
                    new(
                        this,
                        Load<TabBarController>("widgets/tab-bar"),
                        Load<ToastController>("widgets/toast"),
                        [TabBarButtonType.Main],
                        ShouldReopenContent: false,
                        new()
                    )
                );
            _run.Seconds(0.5);
        }

        public void Update()
        {
            RequestUpdate?.Invoke();
            // The window gets one frame to apply the change before a test reads List or Corners.
            _run.Frames(1);
        }

        public MeWindowElementsSettings GetElementsSettings(MeWindowController controller) => _elements;

        public void OnTabBarClick(TabBarButtonType type) => Told.Add($"tab {type}");

        public void OnClickSound() => Told.Add("tap");

        public void OnBack() => Told.Add("back");

        private T Load<T>(string path)
            where T : class => _run.World.Assets.Load<T>(path);
    }
}

/// <summary>Details page that records its own events.</summary>
public sealed class SamplePage : AbstractWindowContent
{
    /// <summary>
    /// Set by OnInit, which has to come before the other events, because they call it without a
    /// check for null.
    /// </summary>
    private Action<string> _tell = null!;

    public override void OnInit(object? data) => _tell = (Action<string>)data!;

    public override void OnSubscribe() => _tell("on");

    public override void OnUnsubscribe() => _tell("off");

    public override void OnUnload() => _tell("unloaded");

    public override void OnOrientationChanged() { }

    public override void ShowLogic()
    {
        Node.Active = true;
        _tell("shown");
    }

    public override void HideLogic()
    {
        Node.Active = false;
        _tell("hidden");
    }
}
