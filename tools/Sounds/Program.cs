/*
 * Renders each entry of a table of timed strikes to its own WAV file below the folder given as the
 * only argument; any other number of arguments throws before anything is written. An entry's name
 * doubles as its relative path, so a slash in it selects a subfolder. `WoodenBar.Play` adds an
 * entry's strikes into one buffer, so strikes may overlap or start together as a chord, and the
 * one that fades last sets the length. Sums beyond full volume are clipped, which limits how loud
 * overlapping strikes can be.
 */
using KivoChess.Sounds;

// Creates the game's sounds in assets/sounds. To be run only after a sound was changed here:
//   dotnet run --project tools/Sounds assets/sounds
var folder = args is [var given] ? given : throw new ArgumentException("Expected the folder for the sounds");

(string Name, Strike[] Strikes)[] sounds =
[
    ("tap", [new(At: 0, Pitch: 620, Loudness: 0.34, Ring: 0.035)]),
    (
        "confirm",
        [
            new(At: 0, Pitch: 523.25, Loudness: 0.3, Ring: 0.11),
            new(At: 0.085, Pitch: 783.99, Loudness: 0.34, Ring: 0.16),
        ]
    ),
    // The last note has to sound when the star arrives, one second after the sound starts. It begins a little earlier,
    // because the speakers add a delay.
    (
        "daily/star",
        [
            new(At: 0, Pitch: 783.99, Loudness: 0.24, Ring: 0.12),
            new(At: 0.16, Pitch: 987.77, Loudness: 0.24, Ring: 0.14),
            new(At: 0.98, Pitch: 1174.66, Loudness: 0.3, Ring: 0.22),
        ]
    ),
    (
        "daily/month",
        [
            .. Enumerable
                .Range(0, 8)
                .Select(i => new Strike(At: i * 0.09, Pitch: 523.25 * Math.Pow(2, i / 8.0), Loudness: 0.2, Ring: 0.1)),
        ]
    ),
    (
        "daily/cup",
        [
            new(At: 0, Pitch: 523.25, Loudness: 0.3, Ring: 0.2),
            new(At: 0.14, Pitch: 659.26, Loudness: 0.3, Ring: 0.2),
            new(At: 0.28, Pitch: 783.99, Loudness: 0.3, Ring: 0.24),
            new(At: 0.46, Pitch: 1046.5, Loudness: 0.34, Ring: 0.4),
        ]
    ),
    (
        "live-ops/trophy",
        [
            new(At: 0, Pitch: 659.26, Loudness: 0.28, Ring: 0.16),
            new(At: 0.11, Pitch: 783.99, Loudness: 0.28, Ring: 0.18),
            new(At: 0.22, Pitch: 1046.5, Loudness: 0.32, Ring: 0.34),
        ]
    ),
    (
        "live-ops/win",
        [
            new(At: 0, Pitch: 392, Loudness: 0.28, Ring: 0.2),
            new(At: 0.12, Pitch: 523.25, Loudness: 0.28, Ring: 0.2),
            new(At: 0.24, Pitch: 659.26, Loudness: 0.3, Ring: 0.24),
            new(At: 0.42, Pitch: 783.99, Loudness: 0.32, Ring: 0.4),
            new(At: 0.42, Pitch: 523.25, Loudness: 0.2, Ring: 0.4),
        ]
    ),
    ("demo/move", [new(At: 0, Pitch: 300, Loudness: 0.42, Ring: 0.03)]),
    (
        "demo/check",
        [new(At: 0, Pitch: 300, Loudness: 0.4, Ring: 0.03), new(At: 0.07, Pitch: 587.33, Loudness: 0.3, Ring: 0.14)]
    ),
    (
        "demo/checkmate",
        [
            new(At: 0, Pitch: 300, Loudness: 0.4, Ring: 0.03),
            new(At: 0.09, Pitch: 392, Loudness: 0.3, Ring: 0.16),
            new(At: 0.2, Pitch: 523.25, Loudness: 0.3, Ring: 0.2),
            new(At: 0.31, Pitch: 783.99, Loudness: 0.32, Ring: 0.3),
        ]
    ),
];

// `File.WriteAllBytes` does not create folders, so each prefix used in a name above must be listed
// here. Creating these also creates `folder` itself, which "tap" and "confirm" need; existing
// folders are left as they are.
foreach (var part in (string[])["daily", "live-ops", "demo"])
    Directory.CreateDirectory(Path.Combine(folder, part));
// Overwrites files of the same name, but a renamed or removed sound leaves its old file behind. An
// entry without strikes would throw in `Play`, after the earlier files were written. For "tap",
// 0.035 * 7 = 0.245 seconds give 10804 samples, thus 21608 bytes after the 44-byte header.
foreach (var (name, strikes) in sounds)
    File.WriteAllBytes(Path.Combine(folder, $"{name}.wav"), WoodenBar.Play(strikes));
