using System.Text;
using KivoChess.Formats;

namespace KivoChess.DailyChallenge.Tests;

/// <summary>Responses of a simulated service that has only one day of March.</summary>
internal static class TestMonths
{
    public static string ListMirrors(params string?[] mirrors) =>
        $$$"""{"content": {"cdn": [null, "", {{{string.Join(',', mirrors.Select(mirror => $"\"{mirror}\""))}}}]}}""";

    /// <summary>Creates a pack for March that contains only the 19th.</summary>
    public static byte[] CreateMarchPack(string title = "A title") =>
        KpkPackageWriter.Pack(
            compress: true,
            [
                (
                    "dc03_2026",
                    Encoding.UTF8.GetBytes(
                        $$"""[null, {"key": "19.03.2026", "value": "{{title}}", "fen": "{{DailyPlayer.MateInOne}}"}]"""
                    )
                ),
            ]
        );
}
