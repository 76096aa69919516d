using BenchmarkDotNet.Running;
using KivoChess.Engine.Benchmarks;

// "resting" and "start PROGRAM..." measure a whole process. All other arguments are passed to the benchmark runner.
switch (args)
{
    case ["resting"]:
        WholeProcess.MeasureIdle();
        break;
    case ["start", .. { Length: > 0 } programs]:
        WholeProcess.MeasureStart(programs);
        break;
    default:
        BenchmarkSwitcher.FromAssembly(typeof(WholeProcess).Assembly).Run(args);
        break;
}
