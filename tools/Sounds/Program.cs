using KivoChess.Sounds;

// Makes the game's sounds. They are kept in assets/sounds, so this runs only after one of them was changed here:
//   dotnet run --project tools/Sounds assets/sounds
var folder = args is [var given] ? given : throw new ArgumentException("Expected the folder for the sounds");

(string Name, Strike[] Strikes)[] sounds =
[
    ("tap", [new(At: 0, Pitch: 620, Loudness: 0.34, Ring: 0.035)]),
    ("confirm", [new(At: 0, Pitch: 523.25, Loudness: 0.3, Ring: 0.11), new(At: 0.085, Pitch: 783.99, Loudness: 0.34, Ring: 0.16)]),
];

foreach (var (name, strikes) in sounds) File.WriteAllBytes(Path.Combine(folder, $"{name}.wav"), Wood.Play(strikes));
