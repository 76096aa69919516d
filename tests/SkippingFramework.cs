using System.Globalization;
using System.Reflection;
using Xunit.Abstractions;
using Xunit.Sdk;

namespace KivoChess.Tests;

/// <summary>
/// Counts a test as skipped if it ends with a TestSkip, because the machine lacks something that the test needs.
/// </summary>
public sealed class SkippingFramework(IMessageSink messages) : XunitTestFramework(messages)
{
    // Only the name, because some test projects do not reference the engine.
    private const string Skip = "KivoChess.Engine.TestSkip";

    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName assemblyName) =>
        new Executor(assemblyName, SourceInformationProvider, DiagnosticMessageSink);

    private sealed class Executor(AssemblyName tests, ISourceInformationProvider sources, IMessageSink notes)
        : XunitTestFrameworkExecutor(tests, sources, notes)
    {
        protected override void RunTestCases(
            IEnumerable<IXunitTestCase> testCases,
            IMessageSink executionMessageSink,
            ITestFrameworkExecutionOptions executionOptions
        )
        {
            // Otherwise the format of numbers and dates would depend on the system's region.
            CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
            base.RunTestCases(testCases, new Results(executionMessageSink, DiagnosticMessageSink), executionOptions);
        }
    }

    private sealed class Results(IMessageSink reader, IMessageSink notes) : LongLivedMarshalByRefObject, IMessageSink
    {
        public bool OnMessage(IMessageSinkMessage message)
        {
            if (message is not ITestFailed { ExceptionTypes: [Skip] } failed)
                return reader.OnMessage(message);
            // Of skipped tests the runner shows only the names.
            notes.OnMessage(new DiagnosticMessage($"{failed.Test.DisplayName} is skipped: {failed.Messages[0]}"));
            return reader.OnMessage(new TestSkipped(failed.Test, failed.Messages[0]));
        }
    }
}
