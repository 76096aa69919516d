/*
 * Parses the options, starts the web service and blocks the main thread until SIGINT or SIGTERM
 * arrives. The signal handler only sets an event, and the main thread then leaves the try block,
 * which disposes the service. The exit code is 0 after a signal, 1 for a socket error and 2 for
 * wrong arguments.
 */
using System.Globalization;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using KivoChess.Service;

// Runs the service without the game, so that it can be queried directly, or used by games that are started with its
// address.
var (port, data) = (
    5080,
    Path.Combine(
        Environment.GetFolderPath(
            Environment.SpecialFolder.LocalApplicationData,
            Environment.SpecialFolderOption.DoNotVerify
        ),
        "KivoChessService"
    )
);
for (var i = 0; i < args.Length; i += 2)
{
    // A last option without a value is paired with null, which `{ }` does not match, so it is
    // rejected like `--port 70000`, which exceeds a ushort.
    switch (args[i], i + 1 < args.Length ? args[i + 1] : null)
    {
        case ("--port", { } text) when ushort.TryParse(text, CultureInfo.InvariantCulture, out var number):
            port = number;
            break;
        case ("--data", { } folder):
            data = folder;
            break;
        default:
            Console.Error.WriteLine("Expected: [--port NUMBER] [--data DIR]");
            return 2;
    }
}

using var end = new ManualResetEventSlim();
// Registered before the start, because the event stays set and a signal during the start then ends
// the wait at once.
using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
try
{
    data = Path.GetFullPath(data);
    using var service = new WebService(
        new()
        {
            Port = port,
            DataFolder = data,
            OnError = Console.Error.WriteLine,
        }
    );
    await service.Start();
    Console.WriteLine($"The service runs at {service.Address} and saves the data of players in {data}");
    end.Wait();
    return 0;
}
catch (SocketException problem)
{
    Console.Error.WriteLine($"Port {port} cannot be used: {problem.Message}");
    return 1;
}

void End(PosixSignalContext signal)
{
    // Otherwise the default handling would end the process before the service is disposed.
    signal.Cancel = true;
    end.Set();
}
