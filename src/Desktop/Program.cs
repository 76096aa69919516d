using KivoChess.Engine;

namespace KivoChess.Desktop;

internal static class Program
{
    private static int Main(string[] words)
    {
        try
        {
            var options = StartOptions.Read(words);
            if (options.Help)
            {
                Console.Write(StartOptions.HelpText);
                return 0;
            }
            Play(options);
            return 0;
        }
        catch (FormatException mistake)
        {
            Console.Error.WriteLine(mistake.Message);
            return 2;
        }
        catch (NoDisplayException missing)
        {
            Console.Error.WriteLine(missing.Message);
            return 1;
        }
    }

    private static void Play(StartOptions options)
    {
        using var world = new World(new()
        {
            Profile = options.Device,
            Home = options.Data,
            Language = options.Language,
            Dark = options.Dark,
            Window = new("Chess"),
        });
        if (options.Landscape) world.Screen.Hold(Orientation.Landscape);
        new ChessApp { Ads = options.Ads, Link = options.Link }.Begin(world);
        world.Run();
    }
}
