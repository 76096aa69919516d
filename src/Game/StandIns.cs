using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.Game;

#pragma warning disable CA1822 // the real ones have state

// As much of the app's other services as a match needs. Whoever brings the real one takes it out of this file.

public enum RewardedState { CompletedAd = 3, ClosedAd = 4, ClosedPopup = 5, FinallyDone = 7, Error = 8 }

public sealed class KivoChessRewardedWrapper
{
    /// <summary>Answers as if the player had watched a video.</summary>
    public void GetReward(string key, Action<RewardedState, int> callback)
    {
        callback(RewardedState.CompletedAd, 3);
        callback(RewardedState.ClosedAd, 0);
        callback(RewardedState.FinallyDone, 0);
    }
}

public sealed class ParametrizedLocalizedRichTextField : LocalizedRichLabel
{
    [Authored] private string _key = "";
    private string[] _parameters = [];

    public void SetParameters(params string[] parameters)
    {
        _parameters = parameters;
        UpdateTextValue();
    }

    protected override string GetTranslation()
    {
        var text = Localization!.GetValueByKey(_key);
        for (var i = 0; i < _parameters.Length; i++) text = text.Replace($"{{{i}}}", _parameters[i]);
        return text;
    }
}

public static class KivoChessLocalKeys
{
    public static class Finish
    {
        public static (string Title, string Subtitle) GetTitleKey(ChessGameFinishType finish, KivoChessGameWinner winner) => finish switch
        {
            ChessGameFinishType.Checkmate => (winner == KivoChessGameWinner.Player ? "win_screen_title_won" : "win_screen_title_lost", "win_screen_subtitle_checkmate"),
            ChessGameFinishType.Stalemate => ("win_screen_title_draw", "win_screen_subtitle_stalemate"),
            ChessGameFinishType.ThreeFoldsRepetition => ("win_screen_title_draw", "win_screen_subtitle_threefold_repetition"),
            ChessGameFinishType.InsufficientMaterial => ("win_screen_title_draw", "win_screen_subtitle_insufficient_material"),
            ChessGameFinishType.FiftyMoveRule => ("win_screen_title_draw", "win_screen_subtitle_rule"),
            _ => throw new ArgumentOutOfRangeException(nameof(finish)),
        };
    }
}
