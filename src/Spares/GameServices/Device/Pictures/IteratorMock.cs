using System.Globalization;
using KivoChess.Engine;

namespace KivoChess.GameServices;

/// <summary>Saves screenshots as files, with one folder for each set of screenshots.</summary>
public sealed class IteratorMock : IIteratorProvider
{
    private string _screencastName = "";
    private string _currLocale = "";
    private int _overallScreens;
    private bool _saveScreens = true;
    private bool _groupByLocale;

    /// <summary>Folder for the sets of screenshots. A relative path starts at the game's data folder.</summary>
    public string PathToSave { get; init; } = ".";

    public void SetSaveScreens(bool on) => _saveScreens = on;

    /// <summary>Sets whether file names start with a number instead of ending with the language.</summary>
    public void SetGroupByLocale(bool on) => _groupByLocale = on;

    public void PrepareFullScreenSet() =>
        _screencastName = string.Create(
            CultureInfo.InvariantCulture,
            $"Screen Cast {World.Current.Clock.Local:dd-MM-yyyy HH-mm}"
        );

    public void OnStartLocale(string locale)
    {
        _currLocale = locale;
        _overallScreens = 0;
        World.Current.Log.Info($"Path: \n'{_screencastName}'");
    }

    public void OnScreenChanged(string screenName)
    {
        _overallScreens++;
        if (!_saveScreens)
            return;
        var name = EscapePathCharacters(screenName);
        var file = _groupByLocale ? $"{_overallScreens}. {name}.jpg" : $"{name} {_currLocale}.jpg";
        var size = World.Current.Screen.Pixels;
        using var picture = World.Current.Renderer.TakePicture((int)size.X, (int)size.Y);
        World.Current.Files.Write(Path.Combine(PathToSave, _screencastName, file), picture.ToJpeg());
    }

    public void OnFinished() =>
        World.Current.Log.Info(
            $"All screens was captured: {_screencastName} ({_overallScreens}) "
                + $"{(_saveScreens ? "" : " (But not saved)")}"
        );

    public bool ShouldAutoStart() => false;

    private static string EscapePathCharacters(string name) =>
        string.Join('_', name.Split(Path.GetInvalidFileNameChars()));
}
