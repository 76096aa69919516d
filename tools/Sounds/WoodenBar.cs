namespace KivoChess.Sounds;

/// <summary>One strike of a soft mallet on a wooden bar.</summary>
/// <param name="At">Start in seconds.</param>
/// <param name="Pitch">Frequency of the lowest tone in hertz.</param>
/// <param name="Loudness">1 is the maximum.</param>
/// <param name="Ring">Seconds until the lowest tone has lost two thirds of its volume.</param>
internal sealed record Strike(double At, double Pitch, double Loudness, double Ring);

/// <summary>
/// Creates the sound of a wooden bar. It consists of several tones, of which the higher ones fade faster, and the noise
/// of the mallet.
/// </summary>
internal static class WoodenBar
{
    private const int Rate = 44100;
    private const double AttackSeconds = 0.0015; // prevents a click at the start
    private const double LengthInRings = 7; // a strike can be heard for at most seven times its `Ring`

    /// <summary>Pitch and volume of the bar's tones, relative to the lowest.</summary>
    private static readonly (double Pitch, double Loudness)[] _tones = [(1, 1), (2.76, 0.28), (5.40, 0.1)];

    /// <returns>The sound as a WAV file.</returns>
    public static byte[] Play(params Strike[] strikes)
    {
        var samples = new double[(int)(strikes.Max(strike => strike.At + strike.Ring * LengthInRings) * Rate)];
        foreach (var strike in strikes)
            Add(strike, samples);
        return ToFile(samples);
    }

    private static void Add(Strike strike, double[] samples)
    {
        var (random, knock) = (new Random(1), 0.0);
        for (var i = (int)(strike.At * Rate); i < samples.Length; i++)
        {
            var time = (double)i / Rate - strike.At;
            var sound = 0.0;
            foreach (var (pitch, loudness) in _tones)
                sound +=
                    loudness * Math.Exp(-time * pitch / strike.Ring) * Math.Sin(Math.Tau * strike.Pitch * pitch * time);
            knock += (random.NextDouble() * 2 - 1 - knock) * 0.12; // a simple low-pass filter for the noise
            sound += knock * 1.6 * Math.Exp(-time / 0.006);
            samples[i] += sound * strike.Loudness * Math.Min(1, time / AttackSeconds);
        }
    }

    private static byte[] ToFile(double[] samples)
    {
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write("RIFF"u8);
        writer.Write(36 + samples.Length * 2);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1); // uncompressed samples
        writer.Write((short)1); // mono
        writer.Write(Rate);
        writer.Write(Rate * 2);
        writer.Write((short)2);
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(samples.Length * 2);
        foreach (var sample in samples)
            writer.Write((short)(Math.Clamp(sample, -1, 1) * short.MaxValue));
        return file.ToArray();
    }
}
