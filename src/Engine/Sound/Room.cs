using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using PawBrawl.Engine.Sound.Synthesis;

namespace PawBrawl.Engine.Sound;

/// <summary>
/// The one room that all sounds share: eight delay lines that feed each other. Each is longer than a block, so a block
/// is read, mixed for all lines at once, and written back.
/// </summary>
sealed class Room
{
    /// <summary>Seconds until an echo is 60 dB down.</summary>
    const double c_Seconds = 1.3;

    const int c_Lines = 8;

    static readonly float s_Dull = SweptFilter.OnePole(6800);

    readonly float[][] m_Lines = new float[c_Lines][];
    readonly int[] m_At = new int[c_Lines];

    /// <summary>A block of all lines, sample by sample.</summary>
    readonly Vector256<float>[] m_Echoes = new Vector256<float>[StereoBlock.Length];

    readonly Vector256<float> m_Gains;
    Vector256<float> m_Soft;
    int m_Silent = int.MaxValue;

    public Room()
    {
        ReadOnlySpan<int> lengths = [1213, 1390, 1549, 1759, 1987, 2189, 2447, 2693];      // no common divisor, or it would ring
        for (var line = 0; line < c_Lines; line++)
        {
            m_Lines[line] = new float[lengths[line]];
            m_Gains = m_Gains.WithElement(line, (float)Math.Pow(10, -3.0 * lengths[line] / SoundFormat.SampleRate / c_Seconds));
        }
    }

    /// <summary>Runs what the sounds have sent into the room and gives back what comes from it.</summary>
    public void Run(StereoBlock sent, StereoBlock back)
    {
        m_Silent = sent.HasSound ? 0 : m_Silent;
        if (m_Silent > 3 * SoundFormat.SampleRate) return;
        m_Silent += StereoBlock.Length;

        for (var line = 0; line < c_Lines; line++) Read(line);
        Mix(sent, back);
        for (var line = 0; line < c_Lines; line++) Write(line);
        back.Touch();
    }

    void Mix(StereoBlock sent, StereoBlock back)
    {
        var toLeft = Vector256.Create(.5f, 0, -.5f, 0, .5f, 0, -.5f, 0);
        var toRight = Vector256.Create(0, .5f, 0, -.5f, 0, .5f, 0, -.5f);
        var soft = m_Soft;
        for (var i = 0; i < StereoBlock.Length; i++)
        {
            var echo = m_Echoes[i];
            back.Left[i] += Vector256.Dot(echo, toLeft);
            back.Right[i] += Vector256.Dot(echo, toRight);
            soft += (echo - soft) * s_Dull;
            var heard = soft * m_Gains;
            var (left, right) = (sent.SendLeft[i], sent.SendRight[i]);
            m_Echoes[i] = heard - Vector256.Create(Vector256.Sum(heard) * 2 / c_Lines) + Vector256.Create(left, right, left, right, left, right, left, right);
        }
        m_Soft = soft;
    }

    void Read(int line)
    {
        var samples = m_Lines[line];
        var echoes = MemoryMarshal.Cast<Vector256<float>, float>(m_Echoes.AsSpan());
        var at = m_At[line];
        for (var i = line; i < echoes.Length; i += c_Lines)
        {
            echoes[i] = samples[at];
            if (++at == samples.Length) at = 0;
        }
    }

    void Write(int line)
    {
        var samples = m_Lines[line];
        var echoes = MemoryMarshal.Cast<Vector256<float>, float>(m_Echoes.AsSpan());
        var at = m_At[line];
        for (var i = line; i < echoes.Length; i += c_Lines)
        {
            samples[at] = echoes[i];
            if (++at == samples.Length) at = 0;
        }
        m_At[line] = at;
    }

}
