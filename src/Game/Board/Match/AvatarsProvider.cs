using System.Globalization;
using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Game;

/// <summary>The two faces beside the board. The player keeps one for ever, each match brings another opponent.</summary>
public sealed class AvatarsProvider : IDisposable
{
    private const string KpkFileName = "avatars.kpk";
    private const int Count = 36;

    private readonly int _playerIndex;
    private readonly KPKPackageParser _package = new();
    private Picture? _player, _bot;

    /// <param name="dataProvider">The stored settings.</param>
    public AvatarsProvider(IDataProvider dataProvider)
    {
        _playerIndex = dataProvider.GetValue(DataKeys.PlayerAvatarIndex, -1);
        if (!Exists(_playerIndex))
        {
            _playerIndex = 1 + World.Current.Random.Next(Count);
            dataProvider.SetValue(DataKeys.PlayerAvatarIndex, _playerIndex);
        }
        BotIndex = AnyOpponent();
        _package.Initialize(Path.Combine(World.Current.Files.Shipped, KpkFileName));
    }

    /// <summary>From 1 to 36.</summary>
    public int BotIndex { get; private set; }

    // Loaded when they are first shown, so that no match has to wait for them.
    public Picture PlayerAvatar => _player ??= Load(_playerIndex);
    public Picture BotAvatar => _bot ??= Load(BotIndex);

    public void LoadNewBotAvatar() => LoadBotAvatar(AnyOpponent());

    /// <summary>The opponent of a saved match. One that does not exist is replaced.</summary>
    public void LoadBotAvatar(int number)
    {
        Dispose();
        BotIndex = Exists(number) ? number : AnyOpponent();
    }

    /// <summary>Lets the opponent's picture go, at the end of each game scene. It comes again when it is needed.</summary>
    public void Dispose()
    {
        _bot?.Dispose();
        _bot = null;
    }

    private Picture Load(int number)
    {
        var name = number.ToString(CultureInfo.InvariantCulture);
        return _package.ResourceBytes(name) is { } file ? Picture.Load(name, file) : Picture.Missing(name);
    }

    /// <summary>Anyone but the player.</summary>
    private int AnyOpponent()
    {
        var number = 1 + World.Current.Random.Next(Count - 1);
        return number < _playerIndex ? number : number + 1;
    }

    private static bool Exists(int number) => number is >= 1 and <= Count;
}
