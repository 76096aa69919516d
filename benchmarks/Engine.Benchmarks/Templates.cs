/*
 * Compares reading a window from a zipped bundle with copying one that is already loaded. Prepare
 * builds the bundle in memory, creates the world and reads the window once; CopyAndDestroy then
 * uses that window as its source. Read needs both the bundle and the world, so this order matters.
 */
using System.IO.Compression;
using BenchmarkDotNet.Attributes;

namespace KivoChess.Engine.Benchmarks;

/// <summary>
/// Measures how long it takes to open a settings window with 147 nodes, for the first time and again.
/// </summary>
[MemoryDiagnoser]
public class Templates : IDisposable
{
    /// <summary>
    /// Four nodes: Row, Text, Plate and Icon. The name Text is also the target of the label text
    /// that each use of the row sets.
    /// </summary>
    private const string Row = """
        <Template>
          <Box name="Row" size="0 52">
            <Image color="#FFFFFF" radius="12" takesTouches="true"/>
            <Box name="Text" anchors="fill fill" inset="60 0 72 0"><Label font="fonts/regular" size="17" color="#344861" align="left middle"/></Box>
            <Box name="Plate" anchors="left middle" at="30 0" size="32 32"><Image color="#E8F2FE" radius="9"/>
              <Box name="Icon" size="20 20"><Image picture="icons/settings" color="#2E86ED"/></Box></Box>
          </Box>
        </Template>
        """;

    private byte[] _bundle = [];
    private World _world = null!;
    private Node _window = null!;

    [GlobalSetup]
    public void Prepare()
    {
        // 36 rows of 4 nodes, plus Window, Page and Rows, make the 147 nodes.
        var rows = string.Concat(
            Enumerable
                .Range(0, 36)
                .Select(i => $"""<Use template="rows/row" name="Row{i}"><Label on="Text" text="Setting {i}"/></Use>""")
        );
        // These names must match the template attribute in the rows and the name that Read loads.
        _bundle = Zip(
            ("rows/row", Row),
            (
                "window",
                $"""
                <Template>
                  <Box name="Window" anchors="fill fill"><Canvas/> <Image color="#F3F6FA" takesTouches="true"/>
                    <Box name="Page" anchors="fill fill" inset="16 64 16 0"><Clip/> <ScrollArea content="Rows" vertical="true"/>
                      <Box name="Rows" anchors="fill top" pivot="0.5 1"><Stack axis="down" gap="8" spreadWidth="true"/> <Fit height="true"/>{rows}</Box>
                  </Box></Box>
                </Template>
                """
            )
        );
        _world = new(new());
        _window = Read();
    }

    [GlobalCleanup]
    public void Dispose()
    {
        _world.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>Reads the window from a downloaded bundle, and decompresses it.</summary>
    [Benchmark]
    public Node Read()
    {
        var bundle = _world.Assets.Open(_bundle);
        var window = bundle.Load<Node>("window");
        // The window is returned after its bundle is closed, so what was loaded has to stay.
        bundle.Close(keepLoaded: true);
        return window;
    }

    /// <summary>Includes the time for activating, laying out and destroying the window.</summary>
    [Benchmark]
    public void CopyAndDestroy()
    {
        // Only the copy is destroyed, so the next call can copy the same source again.
        var window = _window.Copy();
        _world.Frame();
        window.Destroy();
    }

    private static byte[] Zip(params (string Name, string Text)[] templates)
    {
        var content = new MemoryStream();
        // The archive writes its directory when it is disposed, so this block must end before the
        // bytes are taken. ToArray still works on the closed stream.
        using (var zip = new ZipArchive(content, ZipArchiveMode.Create))
        {
            foreach (var (name, text) in templates)
            {
                // Disposed at the end of each pass, because an archive in Create mode allows only
                // one open entry at a time.
                using var file = new StreamWriter(zip.CreateEntry($"templates/{name}.xml").Open());
                file.Write(text);
            }
        }
        return content.ToArray();
    }
}
