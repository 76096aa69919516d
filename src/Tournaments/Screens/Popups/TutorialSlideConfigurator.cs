using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Tournaments;

/// <summary>A tutorial page whose text comes from this game's settings.</summary>
[PackSafe]
public class TutorialSlideTextConfigurator : Component
{
    [Authored]
    private LocalizedRichTextField? _text;

    /// <summary>Index of the text in the settings, starting at 0.</summary>
    [Authored]
    private int _slideIndex;

    protected override void OnStarted()
    {
        if (TournamentsController.Instance is { Settings: { } settings })
            Configure(settings);
    }

    protected virtual void Configure(TournamentsSettings settings)
    {
        if (settings.TutorialDescKey.ElementAtOrDefault(_slideIndex) is { Length: > 0 } key)
            _text?.KeyProperty = key;
    }
}

/// <summary>A tutorial page that also shows what a game brings: stars or a cup.</summary>
[PackSafe]
public sealed class TutorialSlideConfigurator : TutorialSlideTextConfigurator
{
    [Authored]
    private Image? _image;

    [Authored]
    private Asset<Picture> _spriteStars;

    [Authored]
    private Asset<Picture> _spriteCup;

    protected override void Configure(TournamentsSettings settings)
    {
        base.Configure(settings);
        _image?.Picture = (settings.TutorialIsStars ? _spriteStars : _spriteCup).Value;
    }
}
