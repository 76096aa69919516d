using System.Numerics;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Board;

/// <summary>
/// Shows an emoji with a short text about the game, over the board's middle or beside a check. Input is locked during
/// the message. Only a message about a check ends with the next touch, which the board then handles as usual. The
/// callback is always called once, unless the scene ends first.
/// </summary>
public sealed class EmojiAnimator : Component
{
    /// <summary>Seconds before the message, in which the player can look at the move.</summary>
    private const float CheckDelay = 0.5f;
    private const float StartEmojiScale = 0.5f;
    private const float MaxScale = 1.3f;

    [Authored]
    private Box _emojiRoot = null!;

    [Authored]
    private Box _face = null!;

    [Authored]
    private Group _canvasGroup = null!;

    [Authored]
    private LocalizedRichTextField _text = null!;

    [Authored]
    private Node _boom = null!;

    [Authored]
    private Ease _curve = Eases.OutQuad;

    /// <summary>Emojis that are shown in turn during a game. The first one is also used for a draw.</summary>
    [Authored]
    private Asset<EmojiAnimation>[] _emojiAnimations = [];

    [Authored]
    private Asset<EmojiAnimation>[] _opponentChecks = [];

    [Authored]
    private Asset<EmojiAnimation> _checkEmoji;

    [Authored]
    private Asset<EmojiAnimation> _playerCheckmateEmoji;

    [Authored]
    private Asset<EmojiAnimation> _opponentCheckmateEmoji;

    /// <summary>Distance from the middle of a message, in tiles, within which it would cover a piece.</summary>
    private static readonly Vector2 _coveredHalfSize = new(1.9f, 2.4f);

    private InputLocker _inputLocker = null!;
    private GameProfileManager _gameProfileManager = null!;
    private Tween? _message;

    public void Init()
    {
        _inputLocker = Service<InputLocker>();
        _gameProfileManager = Service<GameProfileManager>();
    }

    /// <summary>Shows a message that praises the player during a game.</summary>
    public void ShowGsInter(Action? onComplete)
    {
        var index = Math.Clamp(_gameProfileManager.EmojiAnimationIndex, 0, _emojiAnimations.Length - 1);
        _gameProfileManager.EmojiAnimationIndex = (index + 1) % _emojiAnimations.Length;
        Show(
            KivoChessLocalKeys.GameScreen.GetEmojiTextKey(),
            _emojiAnimations[index],
            showConfetti: true,
            delay: 0,
            onComplete
        );
    }

    public void ShowPlayerCheck(Action? onComplete) =>
        Show(
            KivoChessLocalKeys.GameScreenCongratulationCheck,
            _checkEmoji,
            showConfetti: true,
            CheckDelay,
            onComplete,
            givesWay: true
        );

    public void ShowOpponentCheck(Action? onComplete) =>
        Show(
            KivoChessLocalKeys.GameScreenCongratulationCheck,
            _opponentChecks.Random(),
            showConfetti: false,
            CheckDelay,
            onComplete,
            givesWay: true
        );

    public void ShowPlayerCheckmate(Action? onComplete) =>
        Show(
            KivoChessLocalKeys.GameScreenCongratulationCheckmate,
            _playerCheckmateEmoji,
            showConfetti: true,
            CheckDelay,
            onComplete
        );

    public void ShowOpponentCheckmate(Action? onComplete) =>
        Show(
            KivoChessLocalKeys.GameScreenCongratulationCheckmate,
            _opponentCheckmateEmoji,
            showConfetti: false,
            CheckDelay,
            onComplete
        );

    public void ShowDraw(Action? onComplete) =>
        Show(KivoChessLocalKeys.WinScreenTitleDraw, _emojiAnimations[0], showConfetti: false, CheckDelay, onComplete);

    /// <summary>
    /// Returns the free position closest to the middle of the board, where the message covers neither the checked king
    /// nor its attackers.
    /// </summary>
    private static Vector3 FindFreePosition()
    {
        if (
            !ProjectContext.TryGetInstance<KivoChessGameGUI>(out var board)
            || board.Game is not { KingIsChecked: true } game
        )
            return default;
        var places =
            from x in Enumerable.Range(-2, 5)
            from y in Enumerable.Range(-2, 5)
            select new Vector3(x, y, 0) * BoardPlaces.TileSize;
        return places.MinBy(place =>
        {
            var covered = 0;
            foreach (var attacker in game.AttackersToKing)
                covered += Covers(place, attacker) ? 2 : 0;
            if (game.Board.SquareForKing(game.PlayerTurn) is { } king && Covers(place, king))
                covered++;
            return covered * 8 * BoardPlaces.TileSize + place.Length();
        });
    }

    private static bool Covers(Vector3 position, ChessSquare square)
    {
        var way = Vector3.Abs(BoardPlaces.Centre(square) - position) / BoardPlaces.TileSize;
        return way.X < _coveredHalfSize.X && way.Y < _coveredHalfSize.Y;
    }

    private void Show(
        string text,
        Asset<EmojiAnimation> emoji,
        bool showConfetti,
        float delay,
        Action? onComplete,
        bool givesWay = false
    )
    {
        _message?.Finish(); // otherwise the callback of the previous message would never be called
        var inputLock = _inputLocker.IsLocked ? null : _inputLocker.LockInput(LockType.All);
        Node.Active = true;
        Node.WorldPosition = FindFreePosition();
        _text.KeyProperty = text;
        _emojiRoot.Scale = new(StartEmojiScale);
        _canvasGroup.Opacity = 0;
        var face = emoji.Value.Copy(_face);

        _message = new Sequence()
            .Idle(delay)
            .Do(() => _boom.Active = showConfetti)
            .Then(_emojiRoot.ScaleTo(MaxScale, 0.2f).Ease(_curve))
            .With(_canvasGroup.FadeTo(1, 0.2f).Ease(_curve))
            .Then(_emojiRoot.ScaleTo(1, 0.1f).Ease(_curve))
            .Then(face.Play())
            .Idle(0.5f)
            .Then(_emojiRoot.ScaleTo(StartEmojiScale, 0.3f).Ease(_curve))
            .With(_canvasGroup.FadeTo(0, 0.3f).Ease(_curve))
            .EndWith(Node)
            .OnDone(Hide)
            .Finally(Unlock); // also unlocks the input if the scene ends during the message
        if (givesWay)
            World.Input.Pressing += GiveWay;

        void GiveWay() => _message?.Finish();

        void Hide()
        {
            face.Node.Destroy();
            _boom.Active = false;
            Node.Active = false;
            Unlock();
            onComplete?.Invoke();
        }

        void Unlock()
        {
            World.Input.Pressing -= GiveWay;
            inputLock?.Unlock();
            inputLock = null;
        }
    }
}
