/*
 * Acts as the data source of its own list: AfterShow hands the window to the RowList, which gets
 * the count, templates, lengths and contents of rows through IRowSource. Buttons turn the pages,
 * and page turns and the end of the countdown are written to Events. Filled counts the calls of
 * Fill, so a test can see how many rows were really filled.
 */
using System.Globalization;
using KivoChess.Engine;

namespace KivoChess.Ui.Tests.Gallery;

/// <summary>
/// Shows the shared lists as features use them: a thousand rows with headings, three pages, and a countdown.
/// </summary>
public sealed class ListsWindow : AbstractWindowViewController, IRowSource
{
    public const int Rows = 1000;
    public const int RowsOfHeading = 10;

    [Authored]
    private RowList _rows = null!;

    [Authored]
    private PageStrip _pages = null!;

    [Authored]
    private CountdownText _countdown = null!;

    [Authored]
    private Button _next = null!;

    [Authored]
    private Button _previous = null!;

    [Authored]
    private Label _heading = null!;

    [Authored]
    private ListRow _row = null!;

    public override string ScreenId => "lists";

    /// <summary>Texts of the rows. Every tenth row is a heading.</summary>
    public List<string> Names { get; } =
    [.. Enumerable.Range(0, Rows).Select(i => i % RowsOfHeading == 0 ? $"From {i + 1}" : $"Player {i}")];
    public List<string> Events { get; } = [];
    public int Filled { get; private set; }

    /// <summary>
    /// Taken from Names and not from the constant, so the count follows changes to the list.
    /// </summary>
    int IRowSource.Count => Names.Count;

    Component IRowSource.TemplateOf(int index) => IsHeading(index) ? _heading : _row;

    /// <summary>
    /// Rows 3, 10, 17 and so on are 72 long, and the others give no length of their own. Row 10 is
    /// also a heading, so both kinds occur with a set length.
    /// </summary>
    float? IRowSource.LengthOf(int index) => index % 7 == 3 ? 72 : null;

    void IRowSource.Fill(Component row, int index)
    {
        Filled++;
        // The component must come from the template that TemplateOf gives for this index,
        // otherwise the cast to ListRow throws.
        if (row is Label heading)
            heading.Text = Names[index];
        else
            ((ListRow)row).Show(index, Names[index]);
    }

    protected override void OnInit()
    {
        _next.Clicked += () => _pages.Turn(1);
        _previous.Clicked += () => _pages.Turn(-1);
        _pages.PageTurned += (page, from) => Events.Add($"{from} to {page}");
    }

    protected override void AfterShow()
    {
        // Every child of the content must be a Box, because the cast throws on anything else.
        _pages.Show([.. _pages.Content!.Children.Cast<Box>()]);
        _rows.Show(this);
        _countdown.StartCountdown(
            World.Clock.Local.AddMinutes(2),
            left => left.ToString(@"m\:ss", CultureInfo.InvariantCulture),
            () => Events.Add("over")
        );
    }

    /// <summary>
    /// The text decides, not the position: "From 11" is a heading and "Player 11" is not. A name
    /// put into the list later follows the same rule.
    /// </summary>
    private bool IsHeading(int index) => Names[index].StartsWith('F');
}

public sealed class ListRow : Component
{
    /// <summary>
    /// Number texts from 0 to 999, made once so that showing a row formats nothing. A place outside
    /// this range throws.
    /// </summary>
    private static readonly string[] _places =
    [
        .. Enumerable.Range(0, ListsWindow.Rows).Select(i => i.ToString(CultureInfo.InvariantCulture)),
    ];

    [Authored]
    private Label _text = null!;

    [Authored]
    private Label _place = null!;

    public void Show(int place, string name)
    {
        _place.Text = _places[place];
        _text.Text = name;
    }
}
