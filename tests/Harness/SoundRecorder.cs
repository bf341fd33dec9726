/*
 * Records what the sound engine plays, without a real device and without real time. Start keeps
 * the engine's callback, Pull draws samples through it into a list and the meter, and Record does
 * so frame by frame while it also drives the engine. Mono, Peak and Save then work on the stored
 * list. Start must come before the first pull, and time is counted in stored samples, so a pull
 * into the caller's own span does not move Seconds.
 */
using PawBrawl.Engine.Sound;

namespace PawBrawl.Harness;

/// <summary>A sound device that pulls only when told to and keeps what it hears.</summary>
public sealed class SoundRecorder : ISoundOutput
{
    readonly List<float> m_Samples = [];
    SoundPull? m_Pull;

    /// <summary>How loud it was.</summary>
    public LoudnessMeter Meter { get; } = new();

    /// <summary>Left and right in turn.</summary>
    public IReadOnlyList<float> Samples => m_Samples;

    public double Seconds => m_Samples.Count / 2.0 / SoundFormat.SampleRate;

    public bool Start(SoundPull pull)
    {
        m_Pull = pull;
        return true;
    }

    /// <summary>Lets a game on a virtual clock be heard, frame by frame.</summary>
    public void Record(double seconds, SoundEngine engine, Action? eachFrame = null)
    {
        // Counts from what is already recorded, in whole frames. The small allowance keeps a
        // rounding error in Seconds from adding one frame more.
        for (var end = Seconds + seconds; Seconds < end - 1e-9;)
        {
            eachFrame?.Invoke();
            engine.Update(TestGame.c_Frame);
            // Adding a half before the cast rounds to the nearest whole sample.
            Pull((int)(TestGame.c_Frame * SoundFormat.SampleRate + .5));
        }
    }

    /// <param name="samples">For each side.</param>
    public void Pull(int samples)
    {
        var heard = new float[samples * 2];
        Pull(heard);
        m_Samples.AddRange(heard);
        Meter.Add(heard);
    }

    /// <summary>Without keeping them.</summary>
    public void Pull(Span<float> samples) => m_Pull!(samples);

    /// <summary>Both sides as one.</summary>
    public float[] Mono(double from = 0, double to = double.MaxValue)
    {
        var first = (int)(from * SoundFormat.SampleRate);
        // The limit is applied before the cast, since double.MaxValue does not fit an int. The
        // start must not lie beyond the end of the recording, or the length becomes negative.
        var mono = new float[Math.Min(m_Samples.Count / 2, (int)Math.Min(int.MaxValue, to * SoundFormat.SampleRate)) - first];
        // The factor is one over the root of two: .5 on both sides becomes about .707.
        for (var i = 0; i < mono.Length; i++) mono[i] = (m_Samples[(first + i) * 2] + m_Samples[(first + i) * 2 + 1]) * .7071f;
        return mono;
    }

    /// <summary>dB of the highest point that a loudspeaker would reach, which lies between samples.</summary>
    public double Peak(double from = 0, double to = double.MaxValue)
    {
        const int between = 4, reach = 8;
        var weights = new float[between][];
        for (var part = 0; part < between; part++)
        {
            weights[part] = new float[2 * reach];
            for (var i = 0; i < 2 * reach; i++)
            {
                // Distance in samples from the point sought. For part 2, the halfway point, i = 7
                // gives -.5 and i = 8 gives .5; for part 0, i = 7 gives 0, so that the sample
                // itself comes out.
                var x = i - reach + 1 - part / (double)between;
                // A sinc under a Hann window, which fades to nothing at a distance of 8 samples.
                // Zero is set apart because it would divide 0 by 0.
                weights[part][i] = (float)(x == 0 ? 1 : Math.Sin(Math.PI * x) / (Math.PI * x) * (.5 + .5 * Math.Cos(Math.PI * x / reach)));
            }
        }
        // Both ends stay 8 samples inside the stretch, since the sum reaches from 7 samples before
        // a point to 8 after it.
        var (first, last) = ((int)(from * SoundFormat.SampleRate) + reach, (int)Math.Min(m_Samples.Count / 2, to * SoundFormat.SampleRate) - reach);
        var most = 0f;
        for (var side = 0; side < 2; side++)
            for (var at = first; at < last; at++)
                foreach (var part in weights)
                {
                    var sum = 0f;
                    for (var i = 0; i < part.Length; i++) sum += part[i] * m_Samples[(at + i - reach + 1) * 2 + side];
                    most = Math.Max(most, Math.Abs(sum));
                }
        // Silence, or a stretch of 16 samples or fewer, leaves 0 here and gives negative infinity.
        return 20 * Math.Log10(most);
    }

    public void Save(string path)
    {
        const int bytesPerSample = 2, sides = 2;
        using var file = new BinaryWriter(File.Create(path));
        // Byte literals are written bare, whereas BinaryWriter puts a length before a string.
        file.Write("RIFF"u8);
        // The size of all that follows this field: 36 bytes of header and then the samples.
        file.Write(36 + m_Samples.Count * bytesPerSample);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write((short)1);
        file.Write((short)sides);
        file.Write(SoundFormat.SampleRate);
        file.Write(SoundFormat.SampleRate * sides * bytesPerSample);
        file.Write((short)(sides * bytesPerSample));
        file.Write((short)(bytesPerSample * 8));
        file.Write("data"u8);
        file.Write(m_Samples.Count * bytesPerSample);
        // Clamped first, because a sample beyond full scale, such as 1.2, does not fit 16 bits.
        foreach (var sample in m_Samples) file.Write((short)Math.Clamp(sample * short.MaxValue, short.MinValue, short.MaxValue));
    }

    public void Dispose() { }
}
