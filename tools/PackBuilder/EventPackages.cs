using System.Text;
using KivoChess.Formats;
using KivoChess.Service;
using Newtonsoft.Json;

namespace KivoChess.PackBuilder;

/// <summary>
/// Creates the packs with the levels of live events: their order, and a position and a small picture for each.
/// </summary>
internal static class EventPackages
{
    private const int Stages = 4;
    private const int LevelsPerStage = EventLevels.LevelsPerSet / Stages;
    private const int LevelsPerRow = 3;

    /// <summary>Width of a square in the small picture of a level, in pixels. Phones use this picture.</summary>
    private const int SquareSize = 32;

    /// <summary>Width of a square in the large picture of a level, in pixels. It is used in windows.</summary>
    private const int LargeSquareSize = 64;

    public static IEnumerable<(string Name, string Ending, byte[] Content)> All(Sources source)
    {
        var positions = source.ReadJson<List<WinningPosition>>(WinningPosition.File);
        var board = new BoardPicture(source, SquareSize);
        var largeBoard = new BoardPicture(source, LargeSquareSize, isJpeg: true);
        return Enumerable
            .Range(1, EventLevels.SetCount)
            .Select(set =>
            {
                var levels = EventLevels.GetPositions(set, positions);
                var pictures = levels.AsParallel().AsOrdered().Select(level => board.Draw(level.Fen)).ToArray();
                var largePictures = levels
                    .AsParallel()
                    .AsOrdered()
                    .Select(level => largeBoard.Draw(level.Fen))
                    .ToArray();
                return (
                    EventLevels.GetPackName(set),
                    ".kpk",
                    KpkPackageWriter.Pack(
                        compress: true,
                        [
                            ("LiveOpsSequence", Json(CreateSequence())),
                            .. levels.Select(
                                (level, i) =>
                                    (GetId(i), Json(new { fen = level.Fen, level = WinningPosition.OpponentLevel }))
                            ),
                            .. pictures.Select((picture, i) => ($"preview/{GetId(i)}", picture)),
                            .. largePictures.Select((picture, i) => ($"preview/{GetId(i)}-large", picture)),
                        ]
                    )
                );
            });
    }

    /// <summary>Returns the id of a level. It must never change, because progress is saved under it.</summary>
    private static string GetId(int level) => $"{level + 1}";

    private static object CreateSequence() =>
        new
        {
            Levels = Enumerable
                .Range(0, EventLevels.LevelsPerSet)
                .Select(level => new
                {
                    S = level / LevelsPerStage,
                    D = GetDifficulty(level),
                    Id = GetId(level),
                }),
            Rewards = Enumerable
                .Range(1, Stages)
                .Select(stage => new
                {
                    type = "award",
                    level = stage * LevelsPerStage,
                    value = stage,
                }),
        };

    /// <summary>
    /// Returns a difficulty from 0 to 3. It increases slightly with each row of levels, and from one stage of the event
    /// to the next.
    /// </summary>
    private static int GetDifficulty(int level) =>
        (level / LevelsPerStage + level % LevelsPerStage / LevelsPerRow + 1) / 2;

    private static byte[] Json(object value) => Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(value));
}
