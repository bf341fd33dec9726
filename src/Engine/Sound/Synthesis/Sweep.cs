using System.Globalization;

namespace PawBrawl.Engine.Sound.Synthesis;

/// <summary>
/// A value over time. "180>60:.05>40:.2" starts at 180, is 60 after .05 s and 40 after another .2 s.
/// "3x" stands for three times the played note, "A4" for the frequency of that note.
/// </summary>
sealed class Sweep
{
    readonly record struct Point(float Time, float Value, bool OfNote);

    readonly Point[] m_Points;
    readonly bool m_Even;

    Sweep(Point[] points, bool even)
    {
        m_Points = points;
        m_Even = even;
    }

    public static readonly Sweep PlayedNote = Parse("1x");

    public bool IsFlat => m_Points.Length == 1;

    /// <summary>Whether it follows the played note instead of standing for itself.</summary>
    public bool FollowsNote => m_Points[0].OfNote;

    /// <param name="even">Equal steps to the ear (frequencies) instead of a straight line.</param>
    public static Sweep Parse(string text, bool even = true)
    {
        var parts = text.Split('>');
        var points = new Point[parts.Length];
        var time = 0f;
        for (var i = 0; i < parts.Length; i++)
        {
            var pair = parts[i].Split(':');
            if (i > 0) time += pair.Length > 1 ? Number(pair[1]) : .1f;

            var value = pair[0];
            var ofNote = value.EndsWith('x');
            if (ofNote) value = value.Length == 1 ? "1" : value[..^1];
            points[i] = new(time, char.IsLetter(value[0]) ? (float)Notes.Hertz(Notes.Number(value)) : Number(value), ofNote);
        }
        return new(points, even);
    }

    /// <param name="note">What "1x" stands for, in Hz.</param>
    /// <param name="stretch">How much longer everything lasts.</param>
    public float At(double time, float note, double stretch = 1)
    {
        var last = Value(0, note);
        if (m_Points.Length == 1 || time <= 0) return last;

        time /= stretch;
        for (var i = 1; i < m_Points.Length; i++)
        {
            var next = Value(i, note);
            if (time < m_Points[i].Time)
            {
                var from = m_Points[i - 1].Time;
                var share = (float)((time - from) / Math.Max(m_Points[i].Time - from, 1e-5));
                return m_Even && last > 0 && next > 0 ? last * MathF.Pow(next / last, share) : last + (next - last) * share;
            }
            last = next;
        }
        return last;
    }

    /// <summary>The same course in Hz for one played note, moved by a factor.</summary>
    public Sweep ForNote(float note, double factor) =>
        new([.. m_Points.Select((p, i) => new Point(p.Time, (float)(Value(i, note) * factor), false))], m_Even);

    float Value(int i, float note) => m_Points[i].OfNote ? m_Points[i].Value * note : m_Points[i].Value;

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
