namespace PawBrawl.Engine.Sound.Synthesis;

/// <summary>What the ear makes of samples: the head lifts high sounds a little, deep rumble hardly counts.</summary>
public struct EarWeighting
{
    static readonly (double B0, double B1, double B2, double A1, double A2) s_Head = HeadShelf(), s_Bass = BassCut();

    double m_Head1, m_Head2, m_Bass1, m_Bass2;

    public double Run(double sample) => Run(Run(sample, s_Head, ref m_Head1, ref m_Head2), s_Bass, ref m_Bass1, ref m_Bass2);

    static double Run(double x, in (double B0, double B1, double B2, double A1, double A2) by, ref double state1, ref double state2)
    {
        var y = by.B0 * x + state1;
        state1 = by.B1 * x - by.A1 * y + state2;
        state2 = by.B2 * x - by.A2 * y;
        return y;
    }

    static (double, double, double, double, double) HeadShelf()
    {
        var angle = 2 * Math.PI * 1500 / SoundFormat.SampleRate;
        var gain = Math.Pow(10, 4 / 40.0);
        var slope = Math.Sin(angle) / 2 * Math.Sqrt(2);
        var cosine = Math.Cos(angle);
        var root = 2 * Math.Sqrt(gain) * slope;
        var a0 = gain + 1 - (gain - 1) * cosine + root;
        return (
            gain * (gain + 1 + (gain - 1) * cosine + root) / a0, -2 * gain * (gain - 1 + (gain + 1) * cosine) / a0, gain * (gain + 1 + (gain - 1) * cosine - root) / a0,
            2 * (gain - 1 - (gain + 1) * cosine) / a0, (gain + 1 - (gain - 1) * cosine - root) / a0);
    }

    static (double, double, double, double, double) BassCut()
    {
        var angle = 2 * Math.PI * 38 / SoundFormat.SampleRate;
        var slope = Math.Sin(angle);
        var cosine = Math.Cos(angle);
        var a0 = 1 + slope;
        return ((1 + cosine) / 2 / a0, -(1 + cosine) / a0, (1 + cosine) / 2 / a0, -2 * cosine / a0, (1 - slope) / a0);
    }
}
