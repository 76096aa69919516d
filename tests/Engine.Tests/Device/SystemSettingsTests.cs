namespace KivoChess.Engine.Tests.Device;

/// <summary>Tests the language settings that Linux players make for all their programs.</summary>
public sealed class SystemSettingsTests : IDisposable
{
    private static readonly string[] _names = ["LC_ALL", "LC_MESSAGES", "LANG", "LANGUAGE"];

    private readonly string?[] _before = [.. _names.Select(Environment.GetEnvironmentVariable)];

    public void Dispose()
    {
        for (var i = 0; i < _names.Length; i++)
            Environment.SetEnvironmentVariable(_names[i], _before[i]);
    }

    [Theory]
    [InlineData("LANG=de_DE.UTF-8", "de-DE")]
    [InlineData("LANG=C.UTF-8 LC_ALL=fr_CH@euro", "fr-CH")]
    [InlineData("LANG=de_DE.UTF-8 LC_MESSAGES=en_GB.UTF-8", "en-GB")]
    [InlineData("LANG=de_DE.UTF-8 LANGUAGE=pt_BR:pt", "pt-BR pt de-DE")]
    [InlineData("LANG=C LANGUAGE=de", "en")]
    [InlineData("", "en")]
    public void The_game_uses_the_same_language_as_other_Linux_programs(string settings, string languages)
    {
        if (!OperatingSystem.IsLinux())
            throw new TestSkip("this is no Linux");
        foreach (var name in _names)
            Environment.SetEnvironmentVariable(name, null);
        foreach (var setting in settings.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            Environment.SetEnvironmentVariable(setting.Split('=')[0], setting.Split('=')[1]);
        Assert.Equal(languages, string.Join(' ', new SystemSettings(null, null, "", new(static _ => { })).Languages));
    }
}
