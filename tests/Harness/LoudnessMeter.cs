using PawBrawl.Engine.Sound;
using PawBrawl.Engine.Sound.Synthesis;

namespace PawBrawl.Harness;

/// <summary>How loud a recording is to the ear, in LUFS, measured as broadcasters do (ITU-R BS.1770), so that figures can be compared.</summary>
public sealed class LoudnessMeter
{
    /// <summary>Samples of a side in a tenth of a second, the step in which everything is measured.</summary>
    const int c_Step = SoundFormat.SampleRate / 10;

    /// <summary>What is softer counts as silence; so does what lies so far below the mean.</summary>
    const double c_Silence = -70, c_Below = 10;

    readonly List<double> m_Steps = [];
    EarWeighting m_Left, m_Right;
    double m_Sum;
    int m_Count;

    public double Seconds => m_Steps.Count / 10.0;

    public void Add(ReadOnlySpan<float> left, ReadOnlySpan<float> right)
    {
        for (int i = 0; i < left.Length; i++) Add(left[i], right[i]);
    }

    /// <param name="samples">Left and right in turn.</param>
    public void Add(ReadOnlySpan<float> samples)
    {
        for (int i = 0; i < samples.Length; i += 2) Add(samples[i], samples[i + 1]);
    }

    /// <summary>The whole of a stretch. Pauses do not make it softer.</summary>
    public double Of(double from = 0, double to = double.MaxValue)
    {
        var blocks = Blocks(from, to, 4).Where(static energy => InDecibels(energy) > c_Silence).ToArray();
        if (blocks.Length == 0) return double.NegativeInfinity;
        double gate = InDecibels(blocks.Average()) - c_Below;
        return InDecibels(blocks.Where(energy => InDecibels(energy) > gate).Average());
    }

    /// <summary>A short stretch, pauses included.</summary>
    public double Mean(double from, double to) => InDecibels(Blocks(from, to, 1).DefaultIfEmpty().Average());

    /// <summary>The loudest .4 s of a stretch.</summary>
    public double Loudest(double from = 0, double to = double.MaxValue) => InDecibels(Blocks(from, to, 4).DefaultIfEmpty().Max());

    /// <summary>Each second of a stretch.</summary>
    public double[] EachSecond(double from = 0, double to = double.MaxValue) => [.. Blocks(from, to, 10).Where(static (_, i) => i % 10 == 0).Select(InDecibels)];

    void Add(float left, float right)
    {
        double l = m_Left.Run(left), r = m_Right.Run(right);
        m_Sum += l * l + r * r;
        if (++m_Count < c_Step) return;
        m_Steps.Add(m_Sum / c_Step);
        (m_Sum, m_Count) = (0, 0);
    }

    static double InDecibels(double energy) => -.691 + 10 * Math.Log10(energy + 1e-12);

    /// <summary>Means of so many steps, one beginning with each step.</summary>
    IEnumerable<double> Blocks(double from, double to, int steps)
    {
        int last = Math.Min(m_Steps.Count, (int)Math.Min(int.MaxValue, to * 10));
        for (int i = (int)(from * 10); i + steps <= last; i++) yield return m_Steps.GetRange(i, steps).Average();
    }
}
