/*
 * Turns the words of the command line into one StartOptions object, or throws a FormatException
 * whose message is meant for the user. Read goes through the words once, finds each option in the
 * _options table and runs its Take action, which parses the value and sets a property. Checks that
 * involve two options wait until after the loop, because options may come in any order. HelpText
 * is built from the same table, so a new row there is both accepted and listed.
 */
using KivoChess.Engine;
using KivoChess.GameServices;

namespace KivoChess.Desktop;

/// <summary>The command line options of the game.</summary>
public sealed record StartOptions
{
    public string? Data { get; private set; }
    public DeviceProfile Device { get; private set; } = DeviceProfile.Tablet;
    public bool Landscape { get; private set; }
    public string? Language { get; private set; }
    /// <summary>
    /// Null if --theme was not given, so that the system's theme can apply; false is an explicit
    /// choice of light.
    /// </summary>
    public bool? Dark { get; private set; }
    public bool? Gpu { get; private set; }
    public string? Link { get; private set; }
    public Uri? Service { get; private set; }
    public bool Ads { get; private set; }
    public bool TesterPanels { get; private set; }
    public bool Demo { get; private set; }
    public bool Help { get; private set; }

    /// <summary>
    /// Size of a notch in units of the device. It is parsed last, because <c>--device</c> may follow it on the command
    /// line.
    /// </summary>
    private string? _insets;

    /// <summary>All options, each with its name, its value, its help text, and the action that applies it.</summary>
    private static readonly (string Name, string? Value, string Text, Action<StartOptions, string> Take)[] _options =
    [
        ("--data", "DIR", "save everything in this folder", (options, value) => options.Data = ReadFolder(value)),
        (
            "--device",
            "NAME",
            "tablet (default), whose screens fill the window; phone or phone-short to test their screens",
            (options, value) => options.Device = DeviceProfile.Named(value)
        ),
        (
            "--landscape",
            null,
            "start with a wide window, even on a tall monitor or if the last window was tall",
            (options, _) => options.Landscape = true
        ),
        ("--insets", "\"L T R B\"", "test a notch: the space that it takes from each edge", (options, value) =>
            options._insets = value
        ),
        ("--language", "CODE", "such as en, de or pt-BR; default is the system's language", (options, value) =>
            options.Language = ReadLanguage(value)
        ),
        ("--theme", "light|dark", "default is the system's theme", (options, value) => options.Dark = value switch
            {
                "light" => false,
                "dark" => true,
                _ => throw new FormatException($"'{value}' is not a theme: expected light or dark"),
            }),
        (
            "--draw",
            "opengl|memory",
            "default is opengl if there is a graphics card; the log says which one is used, and why",
            (options, value) =>
                options.Gpu = value switch
                {
                    "opengl" => true,
                    "memory" => false,
                    _ => throw new FormatException($"'{value}' is not a way to draw: expected opengl or memory"),
                }
        ),
        ("--link", "URL", $"open a link into the game, such as {Constants.Ads.DeepLinkLiveops}", (options, value) =>
            options.Link = value
        ),
        ("--service", "URL", "use this web service instead of the game's own", (options, value) =>
            options.Service = ReadService(value)
        ),
        ("--ads", null, "show placeholder ads", (options, _) => options.Ads = true),
        (
            "--panels",
            null,
            "for testers: a button on the menu opens panels to test awards, tournaments and languages",
            (options, _) => options.TesterPanels = true
        ),
        ("--demo", null, "open the chess laboratory instead of the game", (options, _) => options.Demo = true),
        ("--help", null, "show this list", (options, _) => options.Help = true),
    ];

    /// <exception cref="FormatException">An option is wrong. The message is shown to the user.</exception>
    public static StartOptions Read(IReadOnlyList<string> words)
    {
        var options = new StartOptions();
        for (var i = 0; i < words.Count; i++)
        {
            // Splits only at the first '=', so a value may contain more of them: "--link=a?b=c"
            // gives "--link" and "a?b=c". Without '=', joined is null. "--data=" gives an empty
            // string, which counts as a value and is left to the option's own check.
            var (name, joined) = words[i].Split('=', 2) is [var left, var right] ? (left, right) : (words[i], null);
            var option = Array.Find(_options, option => option.Name == name);
            // Array.Find returns a default tuple if no name matches, so Name can be null here
            // although its type does not say so. Names must match exactly, including case.
            if (option.Name is null)
                throw new FormatException($"'{words[i]}' is not an option; --help lists all of them");
            if (option.Value is null)
            {
                // Even "--ads=" is refused, because its joined value is empty and not null. In
                // "--ads yes", the second word is read as an option of its own and refused there.
                if (joined is not null)
                    throw new FormatException($"{name} takes no value");
                option.Take(options, "");
                continue;
            }
            // The next option does not count as a value. Otherwise a forgotten value would create a folder called
            // "--ads".
            if (joined is null && i + 1 < words.Count && !words[i + 1].StartsWith("--", StringComparison.Ordinal))
                joined = words[++i];
            // Still null if the option is the last word or another option follows. A value that
            // starts with "--" must be joined, as in "--data=--ads". If an option is repeated, its
            // action runs again and the last value wins.
            option.Take(options, joined ?? throw new FormatException($"{name} needs a value: {option.Value}"));
        }
        if (options._insets is { } insets)
            options.Device = options.Device.WithInsets(insets);
        // Must follow the loop: in "--landscape --device phone", the device is still the default
        // when --landscape is read.
        if (options.Landscape && !options.Device.CanRotate)
            throw new FormatException("--landscape needs --device tablet");
        return options;
    }

    /// <summary>
    /// The full path is fixed now, so a later change of the working directory does not move the
    /// folder. GetFullPath would throw an ArgumentException for an empty value, not the
    /// FormatException that Read promises.
    /// </summary>
    private static string ReadFolder(string value) =>
        value.Length > 0 ? Path.GetFullPath(value) : throw new FormatException("--data needs a value: DIR");

    /// <summary>
    /// Returns the value if it looks like a language code. If the game does not have the language, it uses English.
    /// </summary>
    private static string ReadLanguage(string value) =>
        value.Split('-', '_')[0] is { Length: 2 or 3 } code && code.All(char.IsAsciiLetter)
            ? value
            : throw new FormatException($"'{value}' is not a language: expected a code such as en, de or pt-BR");

    /// <summary>
    /// An absolute address is not enough: "localhost:5080" parses as one with the scheme
    /// "localhost", and only the scheme check refuses it.
    /// </summary>
    private static Uri ReadService(string value) =>
        Uri.TryCreate(value, UriKind.Absolute, out var address)
        && (address.Scheme == Uri.UriSchemeHttp || address.Scheme == Uri.UriSchemeHttps)
            ? address
            : throw new FormatException(
                $"'{value}' is not the address of a web service, such as http://127.0.0.1:5080"
            );

    /// <summary>
    /// Pads name and value to 22 characters but does not cut longer ones. The longest now, "--draw
    /// opengl|memory", has 20, so a longer entry would push its text out of the column.
    /// </summary>
    public static string HelpText =>
        "Chess against the computer.\n\n"
        + string.Concat(_options.Select(option => $"  {$"{option.Name} {option.Value}", -22}{option.Text}\n"));
}
