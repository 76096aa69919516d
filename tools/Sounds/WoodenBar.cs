namespace KivoChess.Sounds;

/// <summary>A soft mallet meets a wooden bar.</summary>
/// <param name="At">Seconds after the beginning.</param>
/// <param name="Pitch">Of the lowest tone, in hertz.</param>
/// <param name="Loudness">1 is as loud as a file can be.</param>
/// <param name="Ring">Seconds until the lowest tone has lost two thirds.</param>
internal sealed record Strike(double At, double Pitch, double Loudness, double Ring);

/// <summary>Adds up the tones of a wooden bar, which die away the faster the higher they are, and the dull knock of the mallet.</summary>
internal static class WoodenBar
{
    private const int Rate = 44100;
    private const double AttackSeconds = 0.0015;       // without it, the first sample would crack
    private const double LengthInRings = 7;           // after so many times its ring, nothing is heard of a strike

    /// <summary>How high and how loud the tones of a bar are, compared with the lowest.</summary>
    private static readonly (double Pitch, double Loudness)[] _tones = [(1, 1), (2.76, 0.28), (5.40, 0.1)];

    /// <returns>A WAV file.</returns>
    public static byte[] Play(params Strike[] strikes)
    {
        var samples = new double[(int)(strikes.Max(strike => strike.At + strike.Ring * LengthInRings) * Rate)];
        foreach (var strike in strikes) Add(strike, samples);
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
                sound += loudness * Math.Exp(-time * pitch / strike.Ring) * Math.Sin(Math.Tau * strike.Pitch * pitch * time);
            knock += (random.NextDouble() * 2 - 1 - knock) * 0.12;      // noise with its high part taken away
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
        writer.Write((short)1);             // plain numbers
        writer.Write((short)1);             // one channel
        writer.Write(Rate);
        writer.Write(Rate * 2);
        writer.Write((short)2);
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(samples.Length * 2);
        foreach (var sample in samples) writer.Write((short)(Math.Clamp(sample, -1, 1) * short.MaxValue));
        return file.ToArray();
    }
}
