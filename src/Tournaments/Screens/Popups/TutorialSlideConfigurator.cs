using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Tournaments;

/// <summary>A page of the explanation that says what this game's tournaments are about.</summary>
[PackSafe]
public class TutorialSlideTextConfigurator : Component
{
    [Authored] private LocalizedRichTextField? _text;

    /// <summary>Which of the game's texts, from 0 on.</summary>
    [Authored] private int _slideIndex;

    protected override void OnStarted()
    {
        if (TournamentsController.Instance is { Settings: { } settings }) Configure(settings);
    }

    protected virtual void Configure(TournamentsSettings settings)
    {
        if (settings.TutorialDescKey.ElementAtOrDefault(_slideIndex) is { Length: > 0 } key) _text?.KeyProperty = key;
    }
}

/// <summary>It shows what a round brings, too.</summary>
[PackSafe]
public sealed class TutorialSlideConfigurator : TutorialSlideTextConfigurator
{
    [Authored] private Image? _image;
    [Authored] private Asset<Picture> _spriteStars, _spriteCup;

    protected override void Configure(TournamentsSettings settings)
    {
        base.Configure(settings);
        _image?.Picture = (settings.TutorialIsStars ? _spriteStars : _spriteCup).Value;
    }
}
