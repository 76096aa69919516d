using System.Runtime.InteropServices;
using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>
/// Who logs out of Windows, or shuts it down, ends the game in order. Only windows are told, and the program is ended as soon as they have answered. The
/// game's own belongs to the thread that has to save and to end, so another one, which nobody sees, keeps Windows waiting.
/// </summary>
internal static class LogOut
{
    private const uint SessionEnds = 0x16;
    private const int Answerer = -4;

    private static readonly Answering _answer = Answer;     // Windows doesn't keep it alive
    private static nint _usual;

    private delegate nint Answering(nint window, uint message, nint word, nint more);

    public static void EndsInOrder()
    {
        if (OperatingSystem.IsWindows()) new Thread(Listen) { IsBackground = true }.Start();
    }

    private static void Listen()
    {
        var window = CreateWindow(0, "Static", null, 0, 0, 0, 0, 0, 0, 0, 0, 0);
        _usual = SetAnswerer(window, Answerer, _answer);
        var posted = new byte[48];
        while (GetMessage(posted, window, 0, 0) > 0) { }        // what is asked is answered in there
    }

    private static nint Answer(nint window, uint message, nint word, nint more)
    {
        if (message == SessionEnds && word != 0 && World.CurrentOrNull is { } world)
        {
            world.Quit();
            Thread.Sleep(Timeout.Infinite);
        }
        return AnswerAsUsual(_usual, window, message, word, more);
    }

    [DllImport("user32", EntryPoint = "CreateWindowExW", CharSet = CharSet.Unicode)]
    private static extern nint CreateWindow(uint more, string kind, string? title, uint style, int x, int y, int width, int height, nint parent, nint menu, nint program, nint data);

    [DllImport("user32", EntryPoint = "SetWindowLongPtrW")]
    private static extern nint SetAnswerer(nint window, int what, Answering answer);

    [DllImport("user32", EntryPoint = "CallWindowProcW")]
    private static extern nint AnswerAsUsual(nint usual, nint window, uint message, nint word, nint more);

    [DllImport("user32", EntryPoint = "GetMessageW")]
    private static extern int GetMessage(byte[] posted, nint window, uint first, uint last);
}
