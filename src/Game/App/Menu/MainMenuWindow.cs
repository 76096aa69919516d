/*
 * Shows the menu in one of two layouts, depending on whether a match is saved. On each show the
 * controller loads the match and gives its difficulty to the view, which picks the buttons, the
 * sheet height and the size of the hero picture. New game goes to StartNewModeGameCommand, and
 * Continue asks GameModeController for a start in the saved mode.
 */
using System.Numerics;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>New game, and Continue where a match was saved.</summary>
public sealed class MainMenuWindowController : AbstractWindowController<MainMenuWindowView>
{
    public override string ScreenId => Constants.ScreenId.MainScreen;

    /// <summary>
    /// Loads the match again on every read, so the menu does not hold on to an old one.
    /// </summary>
    private static MatchSave? SavedMatch => ProjectContext.GetInstance<MatchSaveProvider>()!.LoadMatch();

    protected override void OnShow(bool playAnimation, Action onComplete)
    {
        // Comes before the base call, so the layout is already right when the window appears.
        _view.SetSaved(SavedMatch?.DifficultyType);
        base.OnShow(playAnimation, onComplete);
    }

    /// <summary>There is nothing behind the menu: back leaves the app, which stays open.</summary>
    protected override void OnSubscribe()
    {
        _manager.OnEscape = static () => World.Current.Window.Minimise();
        _view.Subscribe(StartNewGame, Continue);
    }

    /// <summary>
    /// The handler sits on the shared manager, so it must go when the menu loses input, or back
    /// would still minimise the app from other windows.
    /// </summary>
    protected override void OnUnsubscribe() => _manager.OnEscape = null;

    private void StartNewGame() => ProjectContext.GetInstance<StartNewModeGameCommand>()!.StartNewGame();

    /// <summary>
    /// If no match is found at the moment of the press, the mode falls back to Default.
    /// </summary>
    private void Continue() => ProjectContext.GetInstance<GameModeController>()!.RequestGameStart(new DefaultGameData(SavedMatch?.GameMode ?? GameMode.Default));
}

public sealed class MainMenuWindowView : AbstractWindowView
{
    /// <summary>The hero picture reaches this far below the sheet's upper edge.</summary>
    private const float Overlap = 20;
    private static readonly Vector2 _heroShape = new(1100, 500);

    [Authored] private Button _newGame = null!, _continue = null!, _newGameBesideSaved = null!;
    [Authored] private LocalizedRichTextField _level = null!;
    [Authored] private Node _saved = null!;
    [Authored] private Box _sheet = null!, _hero = null!;
    [Authored] private float _sheetHeight, _savedSheetHeight, _heroHeight, _savedHeroHeight;

    /// <summary>A saved match takes the main button, and names its level.</summary>
    public void SetSaved(DifficultyType? level)
    {
        var isSaved = level is not null;
        (_saved.Active, _newGame.Node.Active) = (isSaved, !isSaved);
        // Without a save this sets the key of the enum's default value.
        _level.KeyProperty = KivoChessLocalKeys.Difficulties.GetKeyForDifficulty(level ?? default);
        _sheet.SetSize(Axis.Vertical, isSaved ? _savedSheetHeight : _sheetHeight);
        // Must come last: FitHero reads both _saved.Active and the new sheet height.
        FitHero();
    }

    public void Subscribe(Action startNewGame, Action goOn)
    {
        // Two buttons start a new game, because the layout with a saved match has its own.
        _newGame.Clicked += startNewGame;
        _newGameBesideSaved.Clicked += startNewGame;
        _continue.Clicked += goOn;
    }

    public override void OnOrientationChanged(KivoScreenOrientation orientation)
    {
        base.OnOrientationChanged(orientation);
        // The width of the Box decides the scale, so the picture is fitted again after a turn.
        FitHero();
    }

    protected override void OnUnsubscribe()
    {
        foreach (var button in (Button[])[_newGame, _newGameBesideSaved, _continue]) button.ClearClicked();
    }

    /// <summary>Its sides may be cut off, but must not be seen.</summary>
    private void FitHero()
    {
        // Takes the larger of two scales, so the picture fills both height and width in its own
        // shape. For a height of 600 and a width of 1200 the scales are 1.2 and about 1.09, which
        // gives 1320 by 600 with 120 cut off in width. On a width of 2200 the scale is 2, and the
        // picture grows to 2200 by 1000.
        var size = _heroShape * Math.Max((_saved.Active ? _savedHeroHeight : _heroHeight) / _heroShape.Y, Box.Size.X / _heroShape.X);
        _hero.SetSize(Axis.Horizontal, size.X);
        _hero.SetSize(Axis.Vertical, size.Y);
        // Places it on the sheet's upper edge, less the overlap: a sheet 300 high gives an offset
        // of 280.
        _hero.Offset = new(0, _sheet.Size.Y - Overlap);
    }
}
