using System.Text;

namespace KivoChess.Demo;

/// <summary>
/// Reads collections of games that do not follow the standard exactly, for example with missing tags, numbers without
/// spaces, or an incomplete end. After a damaged part, the rest of its game is skipped. Each problem is reported with
/// its line.
/// </summary>
public sealed class PgnReader
{
    private const string SpecialCharacters = "[]{}();$<>";
    private static readonly string[] _results = ["1-0", "0-1", "1/2-1/2", "1/2", "½-½", "*"];

    private readonly string _text;
    private readonly List<PgnGame> _games = [];
    private readonly List<string> _problems = [];
    private PgnGame _game = new();
    private int _position;
    private int _line = 1;

    private PgnReader(string text) => _text = text.ReplaceLineEndings("\n").TrimStart('\uFEFF');

    public static PgnCollection Read(string text) => new PgnReader(text).Read();

    /// <summary>
    /// Reads a file. Some programs write UTF-16 instead of UTF-8, and older ones the Western European code page.
    /// </summary>
    public static PgnCollection Read(byte[] file)
    {
        try
        {
            return Read(EncodingOf(file).GetString(file));
        }
        catch (DecoderFallbackException)
        {
            return Read(CodePagesEncodingProvider.Instance.GetEncoding(1252)!.GetString(file));
        }
    }

    /// <summary>
    /// Detects UTF-16 by its byte order mark, or by its first character, which always has a zero byte.
    /// </summary>
    private static Encoding EncodingOf(ReadOnlySpan<byte> file) =>
        file switch
        {
            [0xFF, 0xFE, ..] or [not 0, 0, ..] => Encoding.Unicode,
            [0xFE, 0xFF, ..] or [0, not 0, ..] => Encoding.BigEndianUnicode,
            _ => new UTF8Encoding(false, throwOnInvalidBytes: true),
        };

    private PgnCollection Read()
    {
        while (_position < _text.Length)
        {
            switch (_text[_position])
            {
                case '\n':
                    Skip(1);
                    break;
                case '[':
                    ReadTag();
                    break;
                case '{':
                    SkipTo('}', "this comment has no end");
                    break;
                case '<':
                    SkipTo('>', "this part has no end");
                    break;
                case ';':
                    SkipLine();
                    break;
                case '%' when _position == 0 || _text[_position - 1] == '\n':
                    SkipLine();
                    break;
                case '(':
                    SkipVariation();
                    break;
                case '$' or ')' or ']' or '}' or '>':
                    Skip(1);
                    SkipWhile(char.IsAsciiDigit);
                    break;
                case var blank when char.IsWhiteSpace(blank):
                    Skip(1);
                    break;
                default:
                    ReadWord();
                    break;
            }
        }
        FinishGame();
        return new(_games, _problems);
    }

    private void FinishGame()
    {
        if (!_game.IsEmpty)
            _games.Add(_game);
        _game = new();
    }

    private void AddProblem(int line, string problem, bool damagesGame = true)
    {
        _problems.Add($"line {line}: {problem}");
        _game.IsDamaged |= damagesGame; // damaged, because later moves would not fit the position
    }

    /// <summary>
    /// Adds a tag. If the game already has this tag and there is an empty line before it, the tag begins a new game,
    /// because a game without moves may also have no result at its end. Without the empty line, the second tag is
    /// ignored.
    /// </summary>
    private void AddTag(ReadOnlySpan<char> name, string value)
    {
        if (_game.Add(name, value) || !IsAfterEmptyLine())
            return;
        FinishGame();
        _game.Add(name, value);
    }

    /// <summary>
    /// Reads a tag. Its text ends at a quote that is followed by a bracket, because names can contain quotes, and a
    /// line can contain several tags.
    /// </summary>
    private void ReadTag()
    {
        if (_game.Moves.Count > 0 || _game.IsDamaged)
            FinishGame();
        var end = EndOfTag();
        ReadOnlySpan<char> line = _text[(_position + 1)..end].Replace('\n', ' ');
        var open = line.IndexOf('"');
        var bracket = line.IndexOf(']');
        if (open < 0 || (bracket >= 0 && bracket < open))
        {
            var content = (bracket < 0 ? line : line[..bracket]).Trim().ToString();
            if (content.Split((char[]?)null, 2, StringSplitOptions.RemoveEmptyEntries) is [var name, var value])
                AddTag(name, value);
            Skip(bracket < 0 ? end - _position : bracket + 2);
            return;
        }
        var close = open + 1;
        while (
            close < line.Length
            && !(
                line[close] == '"'
                && !IsEscaped(line[(open + 1)..close])
                && line[(close + 1)..].TrimStart() is [] or [']', ..]
            )
        )
            close++;
        if (close >= line.Length)
            AddProblem(_line, "the text of this tag has no end", damagesGame: false);
        else
            AddTag(line[..open], line[(open + 1)..close].ToString().Replace("\\\"", "\"").Replace("\\\\", "\\"));
        var rest = close < line.Length ? line[close..].IndexOf(']') : -1;
        Skip(rest < 0 ? end - _position : close + rest + 2);

        // Two backslashes stand for one and do not escape the quote behind them.
        static bool IsEscaped(ReadOnlySpan<char> before) => (before.Length - before.TrimEnd('\\').Length) % 2 == 1;
    }

    /// <summary>Returns the end of the line, or of the next line if a long tag continues there.</summary>
    private int EndOfTag()
    {
        var end = EndOfLine(_position);
        if (end == _text.Length || _text.AsSpan(_position, end - _position).Contains(']'))
            return end;
        var next = EndOfLine(end + 1);
        return _text.AsSpan(end + 1, next - end - 1).Trim() is [not '[', .., ']'] ? next : end;
    }

    private int EndOfLine(int from) => _text.IndexOf('\n', from) is >= 0 and var found ? found : _text.Length;

    private void ReadWord()
    {
        var start = _position;
        while (
            _position < _text.Length
            && !char.IsWhiteSpace(_text[_position])
            && (!SpecialCharacters.Contains(_text[_position]) || IsPieceInBrackets())
        )
            _position++;
        var word = PgnNotation.ToPlainLetters(_text[start.._position]);
        if (Array.IndexOf(_results, word) >= 0)
        {
            if (_game["result"] is null)
                _game.Add("Result", word);
            FinishGame();
        }
        else if (!_game.IsDamaged && PgnNotation.Normalize(word) is { } move)
        {
            if (move.Length > 0)
                _game.Add(new PgnMove(move, _line));
        }
        else if (!_game.IsDamaged)
            AddProblem(_line, $"'{word}' is not a move");
    }

    /// <summary>Returns whether a bracket belongs to a promotion such as "e8(Q)".</summary>
    private bool IsPieceInBrackets() =>
        _text[_position] == '('
            ? _position + 2 < _text.Length && _text[_position + 2] == ')'
            : _text[_position] == ')' && _position > 1 && _text[_position - 2] == '(';

    private void SkipVariation()
    {
        var (line, depth) = (_line, 0);
        do
        {
            if (_position >= _text.Length || IsStartOfGame())
            {
                AddProblem(line, "this variation has no end");
                return;
            }
            switch (_text[_position])
            {
                case '{':
                    SkipTo('}', "this comment has no end");
                    continue;
                case ';':
                    SkipLine();
                    continue;
                case '(':
                    depth++;
                    break;
                case ')':
                    depth--;
                    break;
            }
            Skip(1);
        } while (depth > 0);
    }

    /// <summary>Skips a comment. If it has no end, stops before the next game.</summary>
    private void SkipTo(char end, string problem)
    {
        var line = _line;
        for (Skip(1); _position < _text.Length && !IsStartOfGame(); Skip(1))
        {
            if (_text[_position] != end)
                continue;
            Skip(1);
            return;
        }
        AddProblem(line, problem);
    }

    /// <summary>
    /// Returns whether the next game begins here, which needs an empty line and a tag. Comments can also contain
    /// brackets, such as "[%csl Ge4]" or "[Diagram]".
    /// </summary>
    private bool IsStartOfGame() =>
        _text[_position] == '['
        && IsAfterEmptyLine()
        && _text.AsSpan(_position + 1) is [var first, .. var rest]
        && char.IsAsciiLetter(first)
        && rest.IndexOfAny("\"]\n") is >= 0 and var found
        && rest[found] == '"';

    private bool IsAfterEmptyLine() => _position > 1 && _text[_position - 1] == '\n' && _text[_position - 2] == '\n';

    private void SkipLine() => SkipWhile(static letter => letter != '\n');

    private void SkipWhile(Func<char, bool> test)
    {
        while (_position < _text.Length && test(_text[_position]))
            _position++;
    }

    private void Skip(int count)
    {
        for (; count > 0 && _position < _text.Length; count--)
            if (_text[_position++] == '\n')
                _line++;
    }
}
