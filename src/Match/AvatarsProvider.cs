using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Match;

/// <summary>The two faces beside the board. The player keeps one for ever, each match brings another opponent.</summary>
public sealed class AvatarsProvider
{
    private const int Count = 36;
    private readonly int _playerIndex;

    /// <param name="dataProvider">The stored settings.</param>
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

    /// <summary>From 1 to 36.</summary>
    public int BotIndex { get; private set; }

    /// <summary>Anyone but the player.</summary>
    public void LoadNewBotAvatar()
    {
        var number = 1 + World.Current.Random.Next(Count - 1);
        BotIndex = number < _playerIndex ? number : number + 1;
    }

    /// <summary>The opponent of a saved match. One that does not exist is replaced.</summary>
    public void LoadBotAvatar(int number)
    {
        if (Exists(number)) BotIndex = number;
        else LoadNewBotAvatar();
    }

    private static Picture Load(int number) => World.Current.Assets.Load<Picture>($"art/avatars/{number}");
    private static bool Exists(int number) => number is >= 1 and <= Count;
}
