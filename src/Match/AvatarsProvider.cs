using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Match;

/// <summary>
/// Chooses the avatars of the player and of the computer. The player always keeps his avatar, and each match has a new
/// opponent.
/// </summary>
public sealed class AvatarsProvider
{
    private const int Count = 36;
    private readonly int _playerIndex;

    /// <param name="dataProvider">Stored settings.</param>
    public AvatarsProvider(IDataProvider dataProvider)
    {
        _playerIndex = dataProvider.GetValue(DataKeys.PlayerAvatarIndex, -1);
        if (!Exists(_playerIndex))
        {
            _playerIndex = 1 + World.Current.Random.Next(Count);
            dataProvider.SetValue(DataKeys.PlayerAvatarIndex, _playerIndex);
        }
        LoadNewBotAvatar();
    }

    public Picture PlayerAvatar => Load(_playerIndex);
    public Picture BotAvatar => Load(BotIndex);

    /// <summary>Number of the opponent's avatar, from 1 to 36.</summary>
    public int BotIndex { get; private set; }

    /// <summary>Chooses a random avatar that is not the player's.</summary>
    public void LoadNewBotAvatar()
    {
        var number = 1 + World.Current.Random.Next(Count - 1);
        BotIndex = number < _playerIndex ? number : number + 1;
    }

    /// <summary>Selects the opponent's avatar from a saved match, or a new one if no avatar has this number.</summary>
    public void LoadBotAvatar(int number)
    {
        if (Exists(number))
            BotIndex = number;
        else
            LoadNewBotAvatar();
    }

    private static Picture Load(int number) => World.Current.Assets.Load<Picture>($"art/avatars/{number}");

    private static bool Exists(int number) => number is >= 1 and <= Count;
}
